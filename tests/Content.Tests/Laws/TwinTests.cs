using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>Players who fight together each have a copy of every foe. The host alone decides what it does, and tells nothing but that.</summary>
public class TwinTests : DuelFixture
{
    private const int Fight = 30 * Second, Late = 5, Strides = 1500;

    private readonly List<(int Tick, string Foe, int Status, string More)> _news = [];
    private bool _goesRound;

    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_guest_sees_the_same_fight_as_the_host_and_late_news_only_delays_it(bool wardens, bool goesRound)
    {
        _goesRound = goesRound;
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
        {
            _news.Clear();
            List<Moment> host = Shared(row, null);
            // Whether a blow meets somebody who runs may hang on a tick, and so may what comes next.
            if (Difference(host, Shared(row, 0), step: goesRound ? Strides : 400, hits: goesRound ? 1 : 0) is { } fault) faults.Add($"{row.n_ID} {row.s_NAME} {fault}, at the host's and at a guest's");
            else if (!goesRound && Order(host) is var due && Order(Shared(row, Late)) is var done && due.Zip(done).FirstOrDefault(both => both.First != both.Second) is var (first, second) && first != second)
                faults.Add($"{row.n_ID} {row.s_NAME} begins {first} at the host's and {second} at a guest's whose news is late");
        }
        Known.Only(faults, wardens && goesRound ? Known.TwinsOfMovingHeroes : []);
    }

    /// <summary>What it has begun, one after the other. Late news cuts its rests short.</summary>
    private static int[] Order(List<Moment> fight) => [.. fight.Where((now, tick) => now.Status != 0 && (tick == 0 || now.Status != fight[tick - 1].Status)).Select(now => now.Status)];

    /// <summary>At the host's the news is noted, at a guest's it comes after so many ticks.</summary>
    private List<Moment> Shared(MOB_TABLE row, int? delay)
    {
        Begin();
        StageUpdate.SetStageName("", 1, returnToBoot: false, registerPve: true, registerPvp: false);
        StageUpdate.bIsHost = delay is null;
        EnemyControllerBase foe = Meet(row, new(1));
        int begin = GameLogicUpdateManager.GameFrame, heard = 0;
        if (delay is null) GenericEventManager.Instance.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, (who, status, more) => _news.Add((GameLogicUpdateManager.GameFrame - begin, who, status, more)));
        return Watch(foe, new(1), Fight, before: () =>
        {
            if (_goesRound) GoRound(1);
            for (; delay is not null && heard < _news.Count && _news[heard] is var (tick, who, status, more) && tick + delay <= GameLogicUpdateManager.GameFrame - begin; heard++)
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, who, status, more);
        });
    }
}
