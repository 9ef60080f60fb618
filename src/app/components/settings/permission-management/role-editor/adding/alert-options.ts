import {
  ChangeDetectionStrategy,
  Component,
  inject,
  Injectable,
  InjectionToken,
  Injector,
  signal,
  type WritableSignal,
} from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { Dialogs } from '../../../../../core/dialogs/dialogs';
import { ALERT_OPTIONS, type AlertOptions } from '../kinds/alert-permissions';

const TICKED = new InjectionToken<WritableSignal<AlertOptions>>('ticked options');

const NONE: AlertOptions = {
  sendEmail: false,
  sendSMS: false,
  createTask: false,
  urgent: false,
  important: false,
};

@Component({
  selector: 'alert-options',
  imports: [IonCheckbox],
  template: `
    @for (option of options; track option.name) {
      <ion-checkbox
        labelPlacement="end"
        [checked]="ticked()[option.name]"
        (ionChange)="tick(option.name, $event.detail.checked)"
      >
        {{ option.label }}
      </ion-checkbox>
    }
  `,
  styles: `
    :host {
      display: grid;
    }
    ion-checkbox {
      min-height: 48px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class AlertOptionsForm {
  protected readonly ticked = inject(TICKED);
  protected readonly options = (Object.keys(NONE) as (keyof AlertOptions)[]).map((name) => ({
    name,
    label: ALERT_OPTIONS[name],
  }));

  protected tick(name: keyof AlertOptions, isTicked: boolean): void {
    this.ticked.update((ticked) => ({ ...ticked, [name]: isTicked }));
  }
}

/** Asks how people are to hear of a message. */
@Injectable({ providedIn: 'root' })
export class AlertOptionsPopup {
  private readonly dialogs = inject(Dialogs);
  private readonly injector = inject(Injector);

  /** Null for "cancel". */
  async ask(): Promise<AlertOptions | null> {
    const ticked = signal(NONE);
    const isSaved = await this.dialogs.confirm(
      {
        title: 'Select alert options',
        component: AlertOptionsForm,
        injector: Injector.create({
          parent: this.injector,
          providers: [{ provide: TICKED, useValue: ticked }],
        }),
        closesWithScreen: true,
      },
      { no: 'Cancel', yes: 'Save' },
    );
    return isSaved ? ticked() : null;
  }
}
