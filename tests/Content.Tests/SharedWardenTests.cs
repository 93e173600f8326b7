using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>Two games fight a Warden together.</summary>
[Trait("takes", "25 s")]
public sealed class SharedWardenTests : SharedGame
{
    private const int Klapp = 11851, WashDay = 10461, TwoAtOnce = 60211, Frame = 60, Soon = 3 * Frame / 4, Longest = 480 * Frame, Catches = 3;

    /// <summary>His gloves fly about on their own, catch people, and he throws those across the room.</summary>
    [Fact]
    public void Whoever_is_held_and_thrown_in_one_game_is_so_in_both()
    {
        EnemyControllerBase warden = MeetWarden(Klapp);
        Lines.Delay = .1;
        Arena room = BossController.RoomAround(warden);
        VarnoCharacter own = StageUpdate.GetMainPlayerVC()!;
        int times = 0;
        HashSet<string> held = [];
        // How long both games have seen different things.
        Dictionary<string, int> alone = [];
        for (int frame = 0; frame < Longest && times < Catches; frame++)
        {
            // His friend fights alone, so that the Warden stands for a while.
            own.Hp = own.MaxHp;
            Step();
            foreach (string player in (string[])[Host, Guest])
            {
                (bool here, bool there) = (IsHeld(FightState.Now(), player), IsHeld(Other!.Now.State, player));
                if (here && there && held.Add(player)) times++;
                if (!here && !there) held.Remove(player);
                alone[player] = here == there ? 0 : alone.GetValueOrDefault(player) + 1;
                Assert.True(alone[player] < Soon, $"{player} is held in one game only\nhere: {FightState.Now()}\nthere: {Other.Now.State}");
                Assert.InRange(StageUpdate.GetPlayerByID(player)!.Transform.Position.X, room.Min.X - 1, room.Max.X + 1);
            }
        }
        Assert.NotEqual(0, times);
    }

    /// <summary>Whoever comes late finds him and his foot bath as they are; while he lies on the ground the Warden is for his friend, and when he falls both have won.</summary>
    [Fact]
    public void Who_comes_late_or_has_fallen_belongs_to_the_fight()
    {
        EnemyControllerBase warden = MeetWarden(WashDay);
        int hits = 0;
        VarnoCharacter own = StageUpdate.GetMainPlayerVC()!;
        own.HurtActions += _ =>
        {
            if (own.Hp >= own.MaxHp) return;
            (own.Hp, hits) = (own.MaxHp, hits + 1);
        };
        Other!.Dispose();
        Frames(10 * Frame);
        Return();
        AssertSameFight();

        Do("fall");
        Both(() => StageUpdate.GetPlayerByID(Guest) is { Hp: < 1 }, 10);
        int before = hits;
        Both(() => hits > before + 1, 90);
        warden.Kill();
        Both(StageUpdate.IsRewardUI, 60);
        Do("see GoOnBtn within 60");
    }

    /// <summary>Ysa and Trig share a floor. When one of them has fallen both friends go on with the other one, and have won when that one falls, too.</summary>
    [Fact]
    public void Two_Wardens_at_once_fall_to_two_friends()
    {
        EnemyControllerBase first = MeetWarden(TwoAtOnce);
        Both(() => Standing().Length == 2, 5);
        VarnoCharacter own = StageUpdate.GetMainPlayerVC()!;
        own.HurtActions += _ => { if (own.Hp < own.MaxHp) own.Hp = own.MaxHp; };
        Fight(30);
        Assert.All(Standing(), warden => Assert.True(StandsThere(warden)));
        first.Kill();
        Fight(6);
        Assert.False(StandsThere(first));
        Assert.True(StandsThere(Assert.Single(Standing())));
        Assert.False(StageUpdate.IsRewardUI());
        Standing()[0].Kill();
        Both(StageUpdate.IsRewardUI, 60);
        Do("see GoOnBtn within 60");

        void Fight(int seconds)
        {
            for (int frame = 0; frame < seconds * Frame; frame++) Step();
        }

        bool StandsThere(EnemyControllerBase warden) => Other!.Now.State.Split(' ').Any(word => word.StartsWith(warden.sNetSerialID + ":", StringComparison.Ordinal) && !word.StartsWith(warden.sNetSerialID + ":0/", StringComparison.Ordinal));

        static EnemyControllerBase[] Standing() => [.. Battle.Fight.Now.Foes.Select(static foe => foe.mEnemy).OfType<EnemyControllerBase>().Where(static foe => foe is { IsBoss: true, Activate: true, Hp: > 0 })];
    }

    /// <summary>In a shared stage that is his room. The guest goes on playing.</summary>
    private EnemyControllerBase MeetWarden(int stage)
    {
        Begin(stages => (stages[Shared].s_STAGE, stages[Shared].n_DIFFICULTY, stages[Shared].w_BOSS_INTRO) = (stages[stage].s_STAGE, stages[stage].n_DIFFICULTY, stages[stage].w_BOSS_INTRO));
        Gather();
        BeginTogether();
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        Other!.Say("play 400 within 500");
        EnemyControllerBase? warden = null;
        Both(() =>
        {
            tourist.Go(float.MaxValue);
            return (warden = Fight.Now.Foes.Find(static foe => foe.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy) is not null;
        }, 200);
        tourist.Go(0);
        return warden!;
    }

    private static bool IsHeld(string state, string player) => state.Split(' ').Any(word => word.StartsWith(player + ":", StringComparison.Ordinal) && word.EndsWith(",held", StringComparison.Ordinal));
}
