import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { CURRENT_SCREEN, type CurrentScreen } from '../../navigation/current-screen';
import { SearchBar } from './search-bar';
import { SearchBarService } from './search-bar.service';

describe('search bar', () => {
  const shown = signal(true);
  let search: SearchBarService;

  beforeEach(() => {
    shown.set(true);
    TestBed.configureTestingModule({
      providers: [
        provideIonicAngular(),
        { provide: CURRENT_SCREEN, useValue: { shown } as unknown as CurrentScreen },
      ],
    });
    search = TestBed.inject(SearchBarService);
  });

  async function bar(text = '') {
    const fixture = TestBed.createComponent(SearchBar);
    fixture.componentRef.setInput('text', text);
    await fixture.whenStable();
    const field = () =>
      (fixture.nativeElement as HTMLElement).querySelector(
        'ion-searchbar',
      ) as HTMLIonSearchbarElement | null;
    return {
      fixture,
      field,
      hint: async () => {
        await fixture.whenStable();
        return field()?.placeholder ?? 'hidden';
      },
    };
  }

  it('gives the settings to the next bar alone, and acts on the bar created last', async () => {
    search.init({ placeholder: 'Search corporates' });
    const corporates = await bar();
    expect(await corporates.hint()).toBe('hidden');
    search.toggleSearch();
    expect(await corporates.hint()).toBe('Search corporates');

    const outlets = await bar();
    search.show();
    expect(await outlets.hint()).toBe('Search');
    search.update({ placeholder: 'Search outlets' });
    expect(await outlets.hint()).toBe('Search outlets');
    search.hide();
    expect([await corporates.hint(), await outlets.hint()]).toEqual([
      'Search corporates',
      'hidden',
    ]);
  });

  it('reaches the bar of a kept screen again when that screen is back', async () => {
    const kept = await bar();
    shown.set(false);
    await kept.fixture.whenStable();
    search.link();
    shown.set(true);
    await kept.fixture.whenStable();
    search.toggleSearch();
    expect(await kept.hint()).toBe('Search');
  });

  it('empties the text with its clear button', async () => {
    const { fixture, field } = await bar('beef');
    search.show();
    await fixture.whenStable();
    field()!.dispatchEvent(new CustomEvent('ionClear'));
    expect(fixture.componentInstance.text()).toBe('');
  });
});
