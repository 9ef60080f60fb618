/*
 * Collects the texts of a new corporate on two slides and, at the end, tells the user what is
 * missing or that nothing can be created. Every entry goes into one `texts` record by field name,
 * whichever slide it was made on. `goOn()` moves to the second slide, and `finish()` judges both
 * slides together and may lead back to the first.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { addIcons } from 'ionicons';
import { arrowForwardOutline } from 'ionicons/icons';
import { Dialogs } from '../../../../core/dialogs/dialogs';
import { guardFromDoubleTap } from '../../../../core/dialogs/double-tap-guard';
import { FrameEnd, FrameTitle } from '../../../../core/frame/title-bar';
import { ChoiceField } from '../../../../core/widgets/fields/choice-field';
import { SlideBox } from '../../../../core/widgets/slide-box';
import { SlideDots } from '../../../../core/widgets/slide-dots';
import { DoneButton } from '../../done-button';
import { faultPopup } from '../not-saved';
import { TextLine } from '../text-line';
import { CORPORATE_SLIDES, type CorporateTexts, faultsOf } from './corporate-slides';

addIcons({ arrowForwardOutline });

/** Takes down what a new corporate needs. The service has no way to create one from here. */
@Component({
  selector: 'corporate-new',
  imports: [
    ChoiceField,
    DoneButton,
    FrameEnd,
    FrameTitle,
    IonButton,
    IonContent,
    IonIcon,
    IonToggle,
    SlideBox,
    SlideDots,
    TextLine,
  ],
  templateUrl: './corporate-new.view.html',
  styleUrls: ['../forms.css', './corporate-new.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateNewController {
  private readonly dialogs = inject(Dialogs);

  protected readonly slides = CORPORATE_SLIDES;
  protected readonly headings = CORPORATE_SLIDES.map(({ heading }) => heading);
  /**
   * Index into `slides`: 0 is the corporation's details, 1 the login's.
   */
  protected readonly slide = signal(0);
  protected readonly texts = signal<CorporateTexts>({});
  /**
   * Turns true at the first attempt to finish and stays so.
   */
  protected readonly isJudged = signal(false);

  protected enter(name: string, text: string): void {
    // Copies the record instead of writing into it: a signal tells its readers of a change when it
    // gets a new object.
    this.texts.update((texts) => ({ ...texts, [name]: text }));
  }

  /**
   * The second tap of a quick pair would land on the tick and finish the form at once, so the
   * guard is set before the slide changes.
   */
  protected goOn(): void {
    // The tick takes the place of the arrow.
    guardFromDoubleTap();
    this.slide.set(1);
  }

  protected finish(): void {
    this.isJudged.set(true);
    // Takes apart exactly two results, so a third slide in CORPORATE_SLIDES would need its faults
    // added here.
    const [corporate, login] = this.slides.map((slide) => faultsOf(slide, this.texts()));
    // Leads back just for what is missing: the first slide has no email field, so its `wrong` list
    // stays empty.
    if (corporate.missing.length) this.slide.set(0);
    const faults = {
      missing: [...corporate.missing, ...login.missing],
      wrong: [...corporate.wrong, ...login.wrong],
    };
    const title = 'New Corporate';
    const text = 'The app cannot create a corporate. Nothing was saved or sent.';
    // `faultPopup` gives null for a form without faults, and then the notice that nothing was
    // saved takes its place.
    void this.dialogs.alert(faultPopup(faults) ?? { title, text });
  }
}
