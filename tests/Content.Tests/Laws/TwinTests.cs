using Varno.Battle;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Players who fight together each have a copy of every foe. The host alone decides what it does, and tells nothing but that.</summary>
[Trait("takes", "15 s")]
public class TwinTests : DuelFixture
{
    private const int Fight = 30 * Second, Long = 60 * Second, Late = 5;

    /// <summary>Whoever goes where he likes shows who looks for him only at the host's.</summary>
    private static readonly Place Here = new(1, Walks: true);
    /// <summary>Where they meet again: now and then a hit is missed by a hair.</summary>
    private static readonly Place[] Others = [.. from hero in (float[])[-3, 3] from away in (float[])[3, 7] select new Place(1, hero, away, Walks: true)];

    /// <summary>What they do next depends on whether they have hit, and each player's copy sees that for itself.</summary>
    private static readonly string[] Gloats = ["Sugarloaf Dancer", "Vesk", "Vesk, Summer Time"];

    private readonly List<(int Tick, string Foe, int Status, string More)> _news = [];
    /// <summary>Tick by tick, whether it means the friend.</summary>
    private readonly List<bool> _meansFriend = [];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_guest_sees_the_same_fight_as_the_host_and_late_news_only_delays_it(bool wardens)
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
            if (Fault(row, Here) is { } fault && Others.All(at => Fault(row, at) is not null)) faults.Add($"{row.n_ID} {row.s_NAME} {fault}");
        Faults.None(faults);
    }

    /// <summary>The host leaves in the middle of a round, and his friend's copy goes on with it.</summary>
    [Fact]
    public void Whoever_takes_over_the_lead_goes_on_where_a_Warden_was_in_his_round()
    {
        const int Moves = 8, Heard = 5;
        string[] orderly = ["Laag", "Gorm on Wash Day", "Lumm", "Karbo, Last Candle", "Cast of Chamot", "Nimb", "Poss", "Snid, in the Light"];
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: true).Where(row => orderly.Contains(row.s_NAME)).DistinctBy(static row => row.s_NAME))
        {
            _news.Clear();
            Shared(row, new(1), null, Long);
            int[] round = [.. _news.Select(static said => said.Status).Take(Moves)];
            _news.RemoveRange(Heard, _news.Count - Heard);
            Shared(row, new(1), 0, Long, takesOver: true);
            int[] told = [.. _news.Select(static said => said.Status).Take(Moves)];
            if (!told.SequenceEqual(round)) faults.Add($"{row.n_ID} {row.s_NAME} does {string.Join(' ', told)} for two hosts, and {string.Join(' ', round)} for one");
        }
        Faults.None(faults);
    }

    /// <summary>They run past it, or stand at both sides of it, equally near, and each game sees its own player a moment ahead.</summary>
    [Theory]
    [InlineData("Brick Mole", true)]
    [InlineData("Mole Brother", true)]
    [InlineData("Fork Dessert", true)]
    [InlineData("Ladle Swallow", true)]
    [InlineData("Sorr", false)]
    [InlineData("Bram", false)]
    [InlineData("Kluk", false)]
    [InlineData("Vesk", false)]
    [InlineData("Ula with Lamp Oil", false, 100)]
    public void Between_two_friends_it_is_for_the_same_one_in_both_games(string name, bool run, int health = 40)
    {
        foreach (MOB_TABLE row in Kinds(wardens: !run).Where(row => row.s_NAME == name))
        {
            _news.Clear();
            List<Moment> host = Places(row, null);
            Assert.Null(Difference(host, Places(row, 0)));
        }

        // Whom a Warden means stands where the hero's place would. Small foes count by what they do.
        List<Moment> Places(MOB_TABLE row, int? delay)
        {
            _meansFriend.Clear();
            return [.. Shared(row, new(1, Walks: run), delay, Long, betweenWith: health).Zip(_meansFriend, (seen, friend) => seen with { HeroX = friend && !run ? 1000 : 0, HeroY = 0, Hits = 0 })];
        }
    }

    private string? Fault(MOB_TABLE row, Place place)
    {
        _news.Clear();
        List<Moment> host = Shared(row, place, null);
        if (Difference(host, Shared(row, place, 0)) is { } fault) return $"{fault}, at the host's and at a guest's";
        if (Gloats.Contains(row.s_NAME)) return null;
        return Order(host).Zip(Order(Shared(row, place, Late))).FirstOrDefault(both => both.First != both.Second) is var (first, second) && first != second
            ? $"begins {first} at the host's and {second} at a guest's whose news is late" : null;
    }

    /// <summary>What it has begun, one after the other. Late news cuts its rests short.</summary>
    private static int[] Order(List<Moment> fight) => [.. fight.Where((now, tick) => now.Status != 0 && (tick == 0 || now.Status != fight[tick - 1].Status)).Select(now => now.Status)];

    /// <summary>At the host's the news is noted, at a guest's it comes after so many ticks.</summary>
    /// <param name="takesOver">Once he has heard it all, the guest leads, and notes what is new.</param>
    /// <param name="betweenWith">A friend is there, too, and it has so many percent of its health: with little most do all they can.</param>
    private List<Moment> Shared(MOB_TABLE row, Place place, int? delay, int fight = Fight, bool takesOver = false, int betweenWith = 0)
    {
        Begin();
        StageRun.Current = new() { Difficulty = 1, IsCoop = true };
        StageUpdate.bIsHost = delay is null;
        Hero? friend = betweenWith > 0 ? Arrive(-5) : null;
        if (friend is not null)
        {
            (friend.AllowAutoAim, friend.MaxHp, friend.sNetSerialID) = (true, Prey.MaxHp, "friend");
            Battle.Fight.Now.Players.Add(friend);
        }
        EnemyControllerBase foe = Meet(row, place);
        if (friend is not null) foe.Hp = foe.MaxHp / 100 * betweenWith;
        int begin = GameLogicUpdateManager.GameFrame, heard = 0;
        GenericEventManager.Instance.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, (who, status, more) => { if (StageUpdate.bIsHost) _news.Add((GameLogicUpdateManager.GameFrame - begin, who, status, more)); });
        return Watch(foe, place, fight, before: () =>
        {
            if (friend is not null)
            {
                // In seconds and units: each game sees its own player that much ahead.
                const float Late = 0.1f, Nearer = 0.15f;
                bool isHost = delay is null;
                float middle = Math.Clamp(foe.Transform.Position.X, -9, 9), own = isHost ? Nearer : -Nearer, now = (GameLogicUpdateManager.GameFrame - begin) / (float)Second + 1.7f;
                (Prey.Hp, friend.Hp) = (Prey.MaxHp, friend.MaxHp);
                Put(Prey, place.Walks ? 6 * MathF.Sin(0.8f * (isHost ? now : now - Late)) : middle + 4 - own);
                Put(friend, place.Walks ? 5 * MathF.Sin(1.1f * (isHost ? now - Late : now) + 2) : middle - 4 - own);
            }
            if (StageUpdate.bIsHost || (StageUpdate.bIsHost = takesOver && heard == _news.Count)) return;
            for (; heard < _news.Count && _news[heard] is var (tick, who, status, more) && tick + delay <= GameLogicUpdateManager.GameFrame - begin; heard++)
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, who, status, more);
        }, over: () =>
        {
            _meansFriend.Add(foe.Target == friend);
            return false;
        });

        static void Put(Hero hero, float x) => hero.Controller.SetLogicPosition(new(new Vector3(x, 0, 0)));
    }
}
