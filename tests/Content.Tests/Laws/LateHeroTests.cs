using Varno.Battle;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Two players see each other a little late, and foes look at both. Both must shoot at the same places.</summary>
[Trait("takes", "15 s")]
public class LateHeroTests : DuelFixture
{
    private const int Length = 25 * Second, Late = 4, BetweenLooks = 8, Soon = Second, MostLeaps = 5, HeldTogether = 14;
    private const float Far = 3, Edge = 12, Height = 2.5f, Leap = 1.5f;

    private readonly List<(int Tick, string Foe, int Status, string More)> _news = [];
    private readonly Dictionary<int, string> _looks = [];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_foe_is_where_the_host_sees_it(bool wardens)
    {
        List<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens))
        {
            _news.Clear();
            _looks.Clear();
            List<Dictionary<string, Vector3>> host = Share(row, leads: true), guest = Share(row, leads: false);
            Dictionary<string, int> elsewhere = [];
            for (int tick = 0; tick < Math.Min(host.Count, guest.Count); tick++)
                foreach ((string foe, Vector3 at) in host[tick])
                {
                    bool isElsewhere = guest[tick].TryGetValue(foe, out Vector3 there) && Vector3.Distance(at, there) > Far;
                    elsewhere[foe] = isElsewhere ? elsewhere.GetValueOrDefault(foe) + 1 : 0;
                    if (elsewhere[foe] == Soon) faults.Add($"{row.n_ID} {row.s_NAME}: {foe} is at {at} and for a guest at {there} after {tick / Second} s");
                }
            (int usual, int leaps) = (Leaps(host), Leaps(guest));
            if (leaps > usual * 5 / 4 + MostLeaps) faults.Add($"{row.n_ID} {row.s_NAME} leaps {leaps} times for a guest, and {usual} times for the host");
        }
        Faults.None(faults);
    }

    /// <summary>How often a foe is somewhere else from one tick to the next.</summary>
    private static int Leaps(List<Dictionary<string, Vector3>> seen) =>
        seen.Skip(1).Zip(seen, static (now, before) => now.Count(foe => before.TryGetValue(foe.Key, out Vector3 at) && Vector3.Distance(at, foe.Value) > Leap)).Sum();

    /// <summary>A line or a game may stutter, and a line may be slower for a while. Whoever has gone on like the host's isn't set back by that.</summary>
    /// <param name="late">So many looks late each comes.</param>
    [Theory]
    [InlineData("0101010101")]
    [InlineData("000222222222222000")]
    public void News_that_come_late_move_nobody(string late)
    {
        HashSet<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            Begin(leads: true);
            EnemyControllerBase foe = Meet(row, new(1));
            Watch(foe, new(1), Late);
            List<string> told = [];
            for (int look = 0; look < late.Length && foe.InGame; look++)
            {
                Watch(foe, new(1), BetweenLooks);
                told.Add(Look());
                VInt3 at = foe.Controller.LogicPosition;
                StageSyncEventClass.PassFoes(new(told[look - (late[look] - '0')]));
                if (foe.InGame && foe.Controller.LogicPosition != at) faults.Add($"{row.n_ID} {row.s_NAME} is set back");
            }
        }
        Faults.None([.. faults]);
    }

    /// <summary>Here it has come a moment sooner than with the host, and nobody ever decides anything for it.</summary>
    [Fact]
    public void Whoever_only_rolls_on_rolls_where_the_hosts_does()
    {
        const int ahead = 6, late = 2 * BetweenLooks;
        Begin(leads: false);
        EnemyControllerBase foe = Meet(Foe("Hoop Hopper"), new(1));
        StageSyncEventClass.PassFoes(new(Look()));
        Fight.Now.HostClock.Hear(ahead);
        List<(VInt3 At, string Told)> seen = [];
        int mended = 0;
        for (int tick = 0; tick < 20 * Second; tick++)
        {
            Watch(foe, new(1), 1);
            seen.Add((foe.Controller.LogicPosition, Look()));
            if (tick % BetweenLooks != 0 || seen.Count <= late) continue;
            StageSyncEventClass.PassFoes(new(seen[^(late + 1)].Told));
            if (foe.Controller.LogicPosition == seen[^1].At) continue;
            Assert.InRange(Vector3.Distance(seen[^(ahead + 1)].At.vec3, foe.Controller.LogicPosition.vec3), 0, 1);
            seen.Clear();
            mended++;
        }
        Assert.InRange(mended, 5, 20);
    }

    /// <summary>Each game counts its ticks from when it has begun.</summary>
    [Fact]
    public void Nobody_moves_because_somebody_else_leads()
    {
        const int Later = 15;
        HashSet<string> faults = [];
        foreach (MOB_TABLE row in Kinds(wardens: false))
        {
            Begin(leads: true);
            EnemyControllerBase foe = Meet(row, new(1));
            for (int look = 0; look < 20 && foe.InGame; look++)
            {
                VarnoBattleServerManager.Instance.sHostPlayerID = $"host {look / 5}";
                Watch(foe, new(1), BetweenLooks);
                string[] told = Look().Split(';', 2);
                VInt3 at = foe.Controller.LogicPosition;
                StageSyncEventClass.PassFoes(new($"{GameLogicUpdateManager.GameFrame - look / 5 * Later};{told[1]}"));
                if (foe.InGame && foe.Controller.LogicPosition != at) faults.Add($"{row.n_ID} {row.s_NAME} is set elsewhere");
            }
        }
        Faults.None([.. faults]);
    }

    /// <summary>The battle has just begun, and the host has seen it elsewhere before it was here.</summary>
    [Fact]
    public void Whoever_has_just_come_stands_where_he_has_come()
    {
        const int Rests = 5, X = 6;
        Begin(leads: false);
        EnemyControllerBase foe = Meet(Foe("Mitten Boxer"), new(1));
        GameLogicUpdateManager.GameFrame = 1;
        VInt3 at = foe.Controller.LogicPosition;
        string[] told = Look().Split(';');
        (told[Rests], told[X]) = ("0", $"{at.x + 2000}");
        StageSyncEventClass.PassFoes(new(string.Join(';', told)));
        Assert.Equal(at, foe.Controller.LogicPosition);
    }

    /// <summary>With the host he fights already, somewhere else.</summary>
    [Fact]
    public void A_Warden_who_is_late_hurts_whoever_touches_him()
    {
        Begin(leads: false);
        EnemyControllerBase osk = Meet(Foe("Osk"), new(1));
        Watch(osk, new(1), 5 * Second, over: () => osk.Controller.Collisions.below);
        Watch(osk, new(1), 2);
        StageSyncEventClass.PassFoes(new($"{GameLogicUpdateManager.GameFrame};1;{osk.sNetSerialID};0;0;0;9000;0;0;0;0;0;0;0;0;0;0;0;0;0;"));
        Watch(osk, new(1), 5 * Second);
        Assert.Contains(osk.SceneObject.GetAllBelow<CollideBullet>(), static box => box.IsActivate);
    }

    /// <summary>Each number of a look is one that no game tells.</summary>
    [Theory]
    [InlineData("Mitten Boxer")]
    [InlineData("Osk")]
    public void No_look_breaks_a_foe(string name)
    {
        const int Status = 3, Rests = 5, X = 6;
        Begin(leads: false);
        EnemyControllerBase foe = Meet(Foe(name), new(1));
        Watch(foe, new(1), 10 * Second);
        for (int at = 0, count = 1; at < count; at++)
            foreach (string number in (string[])["-1", $"{int.MinValue}", $"{int.MaxValue}", "1000", "-1e30", "1e30"])
            {
                string[] told = Look().Split(';');
                count = told.Length - 1;
                // It does something else somewhere else, so that all counts.
                (told[Status], told[Rests], told[X], told[at]) = (Moves.Now(foe) == 2 ? "0" : "2", "0", foe.Transform.Position.X > 0 ? "-9000" : "9000", number);
                Said.Clear();
                try { StageSyncEventClass.PassFoes(new(string.Join(';', told))); }
                catch (Exception e) when (e is FormatException or OverflowException) { continue; }
                Watch(foe, new(1), 12);
                Assert.DoesNotContain(Said, line => line.Contains("Exception", StringComparison.Ordinal));
            }
    }

    /// <summary>What it begins begins in the right place; the picture gets there within some frames.</summary>
    [Fact]
    public void Whoever_is_set_right_is_seen_on_his_way()
    {
        const int punch = 2;
        const float wrong = 2, step = wrong / 4;
        Begin(leads: false);
        EnemyControllerBase foe = Meet(Foe("Mitten Boxer"), new(1));
        Watch(foe, new(1), Second);
        Vector3 right = foe.Controller.LogicPosition.vec3 + new Vector3(wrong, 0, 0), seen = foe.Transform.Position;
        foe.UpdateStatus(punch, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { SelfPosX = (int)(right.X * 1000), SelfPosY = (int)(right.Y * 1000) }), null);
        Assert.Equal(right.X, foe.Controller.LogicPosition.vec3.X, 2);
        for (int frame = 0; frame < 30; frame++, seen = foe.Transform.Position)
        {
            Frames(1);
            Assert.InRange(foe.Transform.Position.X - seen.X, 0, step);
        }
        Assert.Equal(right.X, seen.X, 1);
    }

    /// <summary>Five times in two seconds would be too often for those who only stand there.</summary>
    [Fact]
    public void Only_who_does_something_is_told_of_again_and_again()
    {
        Begin(leads: true);
        EnemyControllerBase foe = Meet(Foe("Tile Turtle"), new(1));
        Prey.AllowAutoAim = false;
        Assert.True(IsTold(all: false));
        Watch(foe, new(1), 3 * Second);
        Assert.False(IsTold(all: false));
        Assert.True(IsTold(all: true));
        Prey.AllowAutoAim = true;
        Watch(foe, new(1), Second);
        Assert.True(IsTold(all: false));

        bool IsTold(bool all) => Look(all).Contains(foe.sNetSerialID, StringComparison.Ordinal);
    }

    /// <summary>A guest's own hero stands nearer.</summary>
    [Theory]
    [InlineData("Lid Crab")]
    [InlineData("Mitten Boxer")]
    [InlineData("Tile Turtle")]
    public void A_foe_walks_to_whom_the_host_has_named(string name)
    {
        const int walk = 1, there = 8, near = -2;
        Begin(leads: false);
        Hero friend = ArriveFriend();
        EnemyControllerBase foe = Meet(Foe(name), new(1, Away: 0));
        foe.Controller.SetLogicPosition(new(Vector3.Zero));
        Prey.Controller.SetLogicPosition(new(new Vector3(near, 0, 0)));
        friend.Controller.SetLogicPosition(new(new Vector3(there, 0, 0)));
        foe.UpdateStatus(walk, JsonHelper.Serialize(new StageNetSyncObj.NetSyncData { sTarget = friend.sNetSerialID, TargetPosX = there * 1000 }), null);
        Watch(foe, new(1), Second);
        Assert.InRange(foe.Controller.LogicPosition.vec3.X, 1, there);
    }

    /// <summary>The host's foe has turned to somebody else on its way. Whoever comes back is nearer to whom it meant first.</summary>
    [Fact]
    public void Whoever_comes_back_sees_whom_a_foe_means()
    {
        const int Walk = 1;
        string told = "";
        foreach (bool leads in (bool[])[true, false])
        {
            Begin(leads);
            Hero friend = ArriveFriend();
            EnemyControllerBase foe = Meet(Foe("Mitten Boxer"), new(1, Away: 0));
            Stand(-11, 5);
            if (leads)
            {
                Watch(foe, new(1), Second, over: () => Moves.Now(foe) == Walk);
                Stand(-4, 12);
                Watch(foe, new(1), 5);
                var state = new StateText();
                foe.Pass(state);
                told = state.ToString();
            }
            else
            {
                foe.Pass(new(told));
                float from = foe.Controller.LogicPosition.vec3.X;
                Watch(foe, new(1), Second);
                Assert.InRange(foe.Controller.LogicPosition.vec3.X, -11, from - 0.5f);
            }

            void Stand(float prey, float other)
            {
                Prey.Controller.SetLogicPosition(new(new Vector3(prey, 0, 0)));
                friend.Controller.SetLogicPosition(new(new Vector3(other, 0, 0)));
            }
        }
    }

    /// <summary>Another battle, with friends.</summary>
    private void Begin(bool leads)
    {
        Begin();
        (StageRun.Current, StageUpdate.bIsHost) = (new() { Difficulty = 1, IsCoop = true }, leads);
    }

    /// <summary>What a host tells of all foes.</summary>
    private static string Look(bool all = true)
    {
        var state = new StateText();
        StageSyncEventClass.PassFoes(state, all);
        return state.ToString();
    }

    /// <summary>Where all foes are in each tick. The guest hears what the host decides, and now and then what he sees.</summary>
    private List<Dictionary<string, Vector3>> Share(MOB_TABLE row, bool leads)
    {
        Begin(leads);
        Hero friend = ArriveFriend();
        EnemyControllerBase foe = Meet(row, new(1));
        int begin = GameLogicUpdateManager.GameFrame, heard = 0;
        bool hasHands = foe.SceneObject.GetBelow<CatchPlayerTool>(includeOff: true) is not null;
        if (leads) GenericEventManager.Instance.AttachEvent<string, int, string>(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, (who, status, more) => _news.Add((GameLogicUpdateManager.GameFrame - begin, who, status, more)));
        List<Dictionary<string, Vector3>> seen = [];
        while (seen.Count < Length && foe.InGame)
        {
            int tick = seen.Count;
            Put(Prey, tick - (leads ? Late : 0), 0.023f);
            Put(friend, tick - (leads ? 0 : Late), 0.031f);
            // Whom a hand holds, and for how long, players' games tell each other. Here it holds nobody.
            foreach (Hero hero in (Hero[])[Prey, friend])
                if (hasHands && !hero.IsUnBreakX()) hero.selfBuffManager.AddBuff(HeldTogether, 0, 0, 0);
            for (int end = GameLogicUpdateManager.GameFrame + 1; GameLogicUpdateManager.GameFrame < end; Frames(1, Picture))
                for (; !leads && heard < _news.Count && _news[heard] is var (at, who, status, more) && at < GameLogicUpdateManager.GameFrame - begin; heard++)
                    GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_OBJ_CTRL_ENEMY_ACTION, who, status, more);
            if (leads && tick % BetweenLooks == 0) _looks[tick] = Look();
            // Every other look waits somewhere, and comes with the next one.
            else if (!leads && tick % (2 * BetweenLooks) == 0)
                for (int late = BetweenLooks; late >= 0; late -= BetweenLooks)
                    if (_looks.TryGetValue(tick - late, out string? told)) StageSyncEventClass.PassFoes(new(told));
            seen.Add(Fight.Now.Foes.Select(static entry => entry.mEnemy).OfType<EnemyControllerBase>().Where(static one => one.IsAlive()).ToDictionary(static one => one.sNetSerialID, static one => one.Controller.LogicPosition.vec3));
        }
        return seen;
    }

    private Hero ArriveFriend()
    {
        Hero friend = Arrive(before: static hero =>
        {
            hero.UserID = hero.sPlayerID = "friend";
            InputStorage.Instance.AddInputData(hero.UserID);
        });
        friend.AllowAutoAim = true;
        if (!Fight.Now.Players.Contains(friend)) Fight.Now.Players.Add(friend);
        return friend;
    }

    /// <summary>He runs to and fro and jumps, unhurt.</summary>
    private static void Put(Hero hero, int tick, float pace)
    {
        hero.Hp = hero.MaxHp;
        hero.Velocity = VInt3.zero;
        hero.Controller.SetLogicPosition(new(new Vector3(Edge * SteadyMath.Sin(tick * pace), MathF.Max(0, Height * SteadyMath.Sin(5 * tick * pace)), 0)));
    }
}
