import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { FakeServer } from '../../testing/fake-server';
import { ApiService } from '../api.service';
import { HaccpV2Service } from './haccp-v2.service';

describe('HaccpV2Service', () => {
  let server: FakeServer;
  let haccp: HaccpV2Service;

  beforeEach(() => {
    server = new FakeServer();
    TestBed.configureTestingModule({ providers: [server.provider] });
    TestBed.inject(ApiService).setBaseUrl(FakeServer.baseUrl);
    haccp = TestBed.inject(HaccpV2Service);
  });

  it('gives the ids of actions and limits as text, whatever their fields are called', async () => {
    server
      .on('GET haccp/v1/actions', [{ id: 5, description: 'Chill' }])
      .on('GET haccp/v2/limits', [
        { id: 7, lowLimit: 0, highLimit: 8, highCorrectiveAction: 5, complianceAction: null },
      ])
      .on('GET haccp/v1/food/2', [{ id: 9, name: 'Soup', cookingLimit: 7 }]);
    const [action] = (await haccp.getComplianceActions())!;
    const [limit] = (await haccp.getTempLimits())!;
    const [food] = (await haccp.getFoodTypes('2'))!;
    expect(limit.highCorrectiveAction).toBe(action.id);
    expect(food.cookingLimit).toBe(limit.id);
    expect(limit).toMatchObject({ lowLimit: 0, lowCorrectiveAction: null, complianceAction: null });
  });

  it('tells an answer without a list from an empty list', async () => {
    server.on('GET haccp/v2/limits', () => new Response('')).on('GET haccp/v1/food/2', []);
    expect(await haccp.getTempLimits()).toBeNull();
    expect(await haccp.getFoodTypes('2')).toEqual([]);
  });
});
