import { inject, Pipe, type PipeTransform } from '@angular/core';
import { Clock } from '../clock';
import { AppLocale } from './app-locale';
import { convertTimeFormat, percentage, shiftHours } from './display-texts';
import type { DayList } from './local-day';
import {
  convertLocalDateToUserLocale,
  convertToTrueDate,
  type DateValue,
  momentFormat,
  userLocaleDate,
  userLocaleDateShort,
} from './locale-dates';

type Shown<T> = T | null | undefined;

@Pipe({ name: 'userLocaleDate' })
export class UserLocaleDatePipe implements PipeTransform {
  private readonly locale = inject(AppLocale);

  transform(value: Shown<DateValue>, pattern?: string): string {
    return userLocaleDate(this.locale.getLocale(), value, pattern);
  }
}

@Pipe({ name: 'convertLocalDateToUserLocale' })
export class ConvertLocalDateToUserLocalePipe implements PipeTransform {
  private readonly locale = inject(AppLocale);

  transform(value: Shown<DateValue | DayList>, pattern?: string): string {
    return convertLocalDateToUserLocale(this.locale.getLocale(), value, pattern);
  }
}

@Pipe({ name: 'userLocaleDateShort' })
export class UserLocaleDateShortPipe implements PipeTransform {
  private readonly locale = inject(AppLocale);
  private readonly clock = inject(Clock);

  transform(value: Shown<DateValue>, pattern?: string): string {
    const year = new Date(this.clock.now()).getFullYear();
    return userLocaleDateShort(this.locale.getLocale(), year, value, pattern);
  }
}

@Pipe({ name: 'convertToTrueDate' })
export class ConvertToTrueDatePipe implements PipeTransform {
  private readonly locale = inject(AppLocale);

  transform(value: Shown<DateValue | DayList>, pattern?: string): string {
    return convertToTrueDate(this.locale.getLocale(), value, pattern);
  }
}

@Pipe({ name: 'momentFormat' })
export class MomentFormatPipe implements PipeTransform {
  readonly transform = momentFormat;
}

@Pipe({ name: 'shiftHours' })
export class ShiftHoursPipe implements PipeTransform {
  readonly transform = shiftHours;
}

@Pipe({ name: 'convertTimeFormat' })
export class ConvertTimeFormatPipe implements PipeTransform {
  readonly transform = convertTimeFormat;
}

@Pipe({ name: 'percentage' })
export class PercentagePipe implements PipeTransform {
  readonly transform = percentage;
}
