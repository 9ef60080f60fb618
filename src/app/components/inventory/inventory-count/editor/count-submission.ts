import { inject, Injectable } from '@angular/core';
import type { WasteCount } from '../../../../../common/inventory/count-records';
import { RequestFailure } from '../../../../../common/http/server-http';
import { inTime } from '../../../../core/async/in-time';
import { isTrue } from '../../../../core/database/rows';
import { Dialogs, type PopupOptions } from '../../../../core/dialogs/dialogs';
import { AppLocale } from '../../../../core/format/app-locale';
import { TrackService } from '../../../../core/log/track.service';
import { CURRENT_SCREEN } from '../../../../core/navigation/current-screen';
import { ServerService } from '../../../../core/server/server.service';
import type { StockTake, StockTakeLine } from '../../../../domain/inventory/stock-take-tables';
import { StockTakes } from '../../../../domain/inventory/stock-takes.service';
import { COVERED } from '../count-conflicts';
import { codedFailure, failureText, GOOD_CONNECTION, LOG_PAGE } from '../count-failures';
import { CountHandOver } from '../count-hand-over';
import { wasteDetails } from '../waste-details';
import { linesLeftOut } from './count-document';
import { CountHeading } from './count-heading';
import { CountInHand } from './count-in-hand';
import { CountKeys } from './count-keys';
import { type CountOutcome, CountPosts } from './count-posts';
import { CountSheet } from './count-sheet';
import { CountToGo } from './count-to-go';

const NOT_CONNECTED: PopupOptions = {
  title: 'Cannot Connect To Server',
  text: 'There is an error with uploading count.\nPlease make sure that you have connection and try again.',
};
const FIGURES_MISSING: PopupOptions = {
  title: 'Cannot Submit',
  text: 'Some figures could not be saved on this device. Please enter them again.',
};
const NOTHING_COUNTED: PopupOptions = {
  title: 'Cannot Submit',
  text: 'There are no items with count figures',
};
const NOT_COMPLETE: PopupOptions = {
  title: 'Cannot Submit',
  text: 'Please complete all locations before submitting. Go to item(s) to continue counting.',
};
const TIME_MISSING: PopupOptions = {
  title: 'Warning',
  text: 'Please enter all required (*) fields!',
};
const SAVED_BEFORE: PopupOptions = {
  title: 'Saved Before',
  text: 'An earlier try has already saved this waste, as it was then. What you have changed since is only on this device.\n\nTo save it instead, delete the earlier one under "Completed" and submit this one again. Otherwise delete this one under "In-Progress".',
};

/** What follows once the loading overlay is gone. */
type Next = () => unknown;

/** Sends the count in hand. Its local copy goes when the service has saved it, and not before. */
@Injectable()
export class CountSubmission {
  private readonly screen = inject(CURRENT_SCREEN);
  private readonly dialogs = inject(Dialogs);
  private readonly locale = inject(AppLocale);
  private readonly track = inject(TrackService);
  private readonly server = inject(ServerService);
  private readonly store = inject(StockTakes);
  private readonly handOver = inject(CountHandOver);
  private readonly posts = inject(CountPosts);
  private readonly inHand = inject(CountInHand);
  private readonly heading = inject(CountHeading);
  private readonly sheet = inject(CountSheet);
  private readonly keys = inject(CountKeys);
  private readonly toGo = inject(CountToGo);

  private isRunning = false;
  private hideLoading = () => {};

  saveCountAfterCheckConnection(): Promise<void> {
    return this.run(async () => {
      const { connected, connectionScore } = await this.server.checkConnection();
      if (!connected) return () => this.dialogs.alert(NOT_CONNECTED);
      if (connectionScore < GOOD_CONNECTION) return () => this.tellOfPoorConnection();
      return this.prepare();
    });
  }

  private saveCount(leavesOutLines = false): Promise<void> {
    return this.run(() => this.prepare(leavesOutLines));
  }

  /** One step at a time: a second tap must not send the count twice. */
  private async run(step: () => Promise<Next>): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    this.hideLoading = this.dialogs.showLoading();
    const next = await step().catch((error: unknown) => () => this.tellFailure(error, 113));
    this.hideLoading();
    this.isRunning = false;
    await next();
  }

  private async prepare(leavesOutLines = false): Promise<Next> {
    const { id } = this.inHand;
    this.keys.hideKeyboard();
    if (!(await this.sheet.storeAgain())) return () => this.dialogs.alert(FIGURES_MISSING);
    const [{ allLinesCounted }] = await this.store.getLinesCounted(id);
    if (!allLinesCounted) return () => this.dialogs.alert(NOTHING_COUNTED);

    await this.heading.save().catch((error: unknown) => console.error(error));
    await inTime(this.heading.readTimeRule());
    if (this.heading.isTimed() && !this.heading.period().time) {
      return () => this.dialogs.confirm(TIME_MISSING, { no: 'Cancel', yes: 'Ok' });
    }

    const count = this.heading.shownIn((await this.store.getStockTake(id))[0]);
    const lines = await this.store.getAllCountLines(id);
    const isFullCount = isTrue(count.forceFullCount);
    if (isFullCount) {
      const [{ allLinesNotCounted }] = await this.store.getLinesNotCounted(id);
      if (allLinesNotCounted) return () => this.showAlertFullCountNotComplete();
    }
    const leftOut = linesLeftOut({ count, lines });
    if (leftOut.length && !leavesOutLines) return () => this.askToLeaveOut(leftOut);

    this.sheet.custom.set(false);
    try {
      const local = { count, lines, typeName: this.typeName(count) };
      const outcome = await this.posts.post(local, {
        isAmong: (found) => this.askAboutWaste(found),
        isCoveredBy: (listed) => !!this.heading.countOfSamePeriod(listed),
      });
      return this.finish(outcome);
    } catch (error) {
      return () => this.tellFailure(error, isFullCount ? 112 : 113);
    }
  }

  /** The list opens whatever the answer was; a count that was not saved stays on the device. */
  private finish({ isSaved, isEarlier, isUndecided, reason }: CountOutcome): Next {
    if (this.screen.shown()) this.inHand.backToInventoryCountList();
    if (isSaved || isUndecided) return () => undefined;
    return () => this.dialogs.alert(isEarlier ? SAVED_BEFORE : refusal(reason));
  }

  /** The loading overlay makes room for the question. */
  private async askAboutWaste(found: readonly WasteCount[]): Promise<boolean | null> {
    const locale = this.locale.getLocale();
    const entries = found.map((one) => `${one.altRef ?? ''}\n${wasteDetails(locale, one)}`.trim());
    let answer: boolean | null = null;
    this.hideLoading();
    await this.dialogs.open({
      title: 'Sent Before?',
      text: `An earlier try to send this waste got no answer. Since then the server has saved:\n\n${entries.join('\n\n')}\n\nIs your waste already there?`,
      stacked: true,
      closesWithScreen: true,
      buttons: [
        { text: 'Yes, It Is Saved', tapped: () => void (answer = true) },
        { text: 'No, Send It', tapped: () => void (answer = false) },
        { text: 'Not Sure', main: true },
      ],
    }).closed;
    this.hideLoading = this.dialogs.showLoading();
    return answer;
  }

  private typeName({ typeId, wasteEntry, description }: StockTake): string {
    if (isTrue(wasteEntry)) return description ?? '';
    const type = this.handOver.countTypes().find(({ countTypeId }) => countTypeId === typeId);
    return type?.description ?? this.handOver.countTypeSelectedDescription() ?? '';
  }

  private tellOfPoorConnection(): void {
    if (!this.screen.shown()) return;
    this.dialogs.open({
      title: 'Poor Connection',
      text: 'Your connection is poor and may affect your upload.',
      buttons: [
        { text: 'OK' },
        { text: 'Force', tapped: () => void this.saveCount() },
        { text: 'Retry', main: true, tapped: () => void this.saveCountAfterCheckConnection() },
      ],
    });
  }

  private async showAlertFullCountNotComplete(): Promise<void> {
    await this.dialogs.alert(NOT_COMPLETE);
    await this.toGo.goTo();
  }

  /** They would be deleted with the local copy, and nobody would know. */
  private async askToLeaveOut(lines: readonly StockTakeLine[]): Promise<void> {
    if (!this.screen.shown()) return;
    const names = lines.map(({ productDescription }) => productDescription).join('\n');
    const goesOn = await this.dialogs.confirm(
      {
        title: 'No Stock Unit',
        text: `These counted items have no stock unit. They will not be sent, and their figures will be deleted:\n\n${names}`,
      },
      { no: 'Cancel', yes: 'Send Without Them' },
    );
    if (goesOn) await this.saveCount(true);
  }

  private tellFailure(error: unknown, code: number): Promise<void> {
    const line = code === 112 ? '1978' : '2226';
    this.track.error(
      LOG_PAGE,
      `Error code: ${code}, error saving count!`,
      failureText(error),
      line,
    );
    const message: unknown = error instanceof RequestFailure ? error.data?.message : null;
    return this.dialogs.alert(
      message ? refusal(message) : codedFailure('Error Saving Count', code),
    );
  }
}

function refusal(reason: unknown): PopupOptions {
  const title = 'Error Saving Count';
  if (reason === COVERED) {
    return { title, text: `${COVERED}\n\nWhat you have counted is still under "In-Progress".` };
  }
  const text =
    typeof reason === 'string'
      ? `Error: ${reason}`
      : 'The server did not confirm that it saved the count.';
  return { title, text: `Please try again.\n\n${text}` };
}
