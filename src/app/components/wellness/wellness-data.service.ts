import { inject, Injectable, signal } from '@angular/core';
import { TransitionService } from '@uirouter/core';
import { forgetWithPerson } from '../../../common/http/default-headers';
import type { WellnessCheck, WellnessResult } from '../../../common/wellness/wellness-records';
import { WellnessService } from '../../../common/wellness/wellness.service';
import { LatestRun } from '../../core/async/latest-run';
import type { PopupOptions } from '../../core/dialogs/dialogs';
import { errorPopup } from '../../core/dialogs/error-popup';
import { listen } from '../../core/event-bus';
import { refusalPopup } from './refusal-popup';
import type { StaffWellness } from './wellness-staff';

const NOT_DEFINED = errorPopup('Wellness questions are not defined!');

const SCREENS = ['tab.wellness-dashboard', 'tab.user-wellness', 'tab.user-wellness-result'];

/**
 * What the wellness screens hand on to each other: whose turn it is, the outlet's questionnaire and the last result.
 * Nobody finds it who comes to them later: it tells who is ill.
 */
@Injectable({ providedIn: 'root' })
export class WellnessDataService {
  private readonly client = inject(WellnessService);
  private readonly loads = new LatestRun();

  private readonly member = signal<StaffWellness | null>(null);
  private readonly questionnaire = signal<WellnessCheck | null>(null);
  private readonly result = signal<WellnessResult | null>(null);
  /** Why there is no questionnaire, for whoever wants to answer it. */
  private problem = NOT_DEFINED;

  constructor() {
    listen('companyChanged', () => this.forgetQuestions());
    listen('companyChangedChild', () => this.forgetQuestions());
    forgetWithPerson(() => this.forget());
    const isElsewhere = ({ name = '' }: { name?: string } = {}) => !SCREENS.includes(name);
    inject(TransitionService).onSuccess({ to: isElsewhere }, () => this.forget());
  }

  get(): StaffWellness | null {
    return this.member();
  }

  set(member: StaffWellness): void {
    this.member.set(member);
  }

  /** What is known of the person now, unless somebody else's turn has come. */
  update(member: StaffWellness): void {
    this.member.update((held) => held && member);
  }

  /** With the answers given so far; null while there is no questionnaire. */
  getQuestions(): WellnessCheck | null {
    return this.questionnaire();
  }

  setQuestions(questionnaire: WellnessCheck): void {
    this.questionnaire.set(questionnaire);
  }

  getResult(): WellnessResult | null {
    return this.result();
  }

  setResult(result: WellnessResult): void {
    this.result.set(result);
  }

  whyNoQuestions(): PopupOptions {
    return this.problem;
  }

  /** Everybody begins with an empty questionnaire, so it is read for each person. */
  async loadQuestions(outletId: string): Promise<void> {
    this.forget();
    const isLatest = this.loads.start();
    try {
      const questionnaire = await this.client.getWellnessCheckByCompany(outletId);
      if (isLatest()) this.questionnaire.set(questionnaire);
    } catch (failure) {
      if (isLatest()) this.problem = refusalPopup(failure, NOT_DEFINED);
    }
  }

  private forget(): void {
    this.forgetQuestions();
    this.member.set(null);
    this.result.set(null);
  }

  private forgetQuestions(): void {
    this.loads.cancel();
    this.questionnaire.set(null);
    this.problem = NOT_DEFINED;
  }
}
