using Varno.Battle;
using Varno.Content.Bosses;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>What festivals have that no other stage has.</summary>
public sealed class FestivalStageTests : ServedGame
{
    private const int ScrapYard = 150211, GardenGate = 152011, HillInTheGarden = 130011;

    private VarnoCharacter Enter(int stage, Vector3 place)
    {
        // A Saturday: the garden is open.
        WallClock.Set(new(2026, 12, 26, 12, 0, 0));
        Start();
        Login();
        STAGE_TABLE row = Data.STAGE_TABLE_DICT[stage];
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[row.n_RANK - 1].n_TOTAL_RANKEXP);
        Until(() => Travel.To(row, Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        // He hasn't come by whatever lies before it.
        hero.vLastMovePt = place;
        hero.Controller.SetLogicPosition(new(place));
        return hero;
    }

    [Fact]
    public void Whoever_the_press_flattens_brings_his_points()
    {
        Enter(ScrapYard, new(22.5f, 3, 0));
        Until(() => Fight.Now.Foes.Exists(foe => foe.mEnemy is { InGame: true }), 20);
        // However it runs, the press finds it below.
        EnemyControllerBase crab = Fight.Now.Foes.Find(foe => foe.mEnemy is { InGame: true })!.mEnemy!;
        Until(() =>
        {
            if (crab.Hp > 0) crab.Controller.SetLogicPosition(new(new Vector3(20, 3, 0)));
            return crab.Hp < 1;
        }, 20);
        Assert.Equal(crab.EnemyData!.n_SCORE, BattleInfoUI.Instance!.nGetCampaignScore);
    }

    [Fact]
    public void The_scrap_yard_counts_the_scrap_at_its_end()
    {
        Enter(ScrapYard, new(22.5f, 3, 0));
        BattleInfoUI.Instance!.UpdateCountScoreUI(0, 3);
        BattleInfoUI.Instance.UpdateKillScoreUI(50);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Until(() => StageRun.Current.IsResultShown, 40);
        Assert.Equal(3, StageRun.Current.Score);
    }

    [Fact]
    public void Kluk_comes_down_through_the_glass_and_is_a_step_from_then_on()
    {
        VarnoCharacter hero = Enter(GardenGate, new(103, 4, 0));
        EnemyControllerBase kluk = AwaitKluk();
        float glass = kluk.Transform.Position.Y;
        List<string> heard = [];
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        // The picture is still on its way from the start.
        kluk.SoundSource.MaxDistance = 300;
        kluk.Kill();
        Until(() => !kluk.Activate, 10);
        Sounds.Began = null;
        Assert.Contains("bt_floor_falls", heard);
        Vector3 lies = kluk.Transform.Position;
        Assert.True(lies.Y < glass - 2, $"she hangs at {lies.Y}");
        hero.Controller.SetLogicPosition(new(lies + new Vector3(0, 2.5f, 0)));
        Frames(90);
        Assert.InRange(hero.Transform.Position.Y - lies.Y, 1.2f, 1.8f);
    }

    [Fact]
    public void Kluk_waits_until_one_sees_her()
    {
        VarnoCharacter hero = Enter(GardenGate, new(97, 4, 0));
        EnemyControllerBase kluk = AwaitKluk();
        Frames(240);
        Assert.Null(kluk.Target);
        hero.Controller.SetLogicPosition(new(new Vector3(103, 4, 0)));
        Until(() => kluk.Target == hero, 10);
    }

    private EnemyControllerBase AwaitKluk()
    {
        EnemyControllerBase? kluk = null;
        Until(() => (kluk = Fight.Now.Foes.Find(foe => foe.mEnemy is KlukOverTheHotbed { Activate: true })?.mEnemy) is not null, 20);
        return kluk!;
    }

    /// <summary>Whoever is strong enough takes more in a second than he has.</summary>
    [Fact]
    public void No_hit_brings_down_a_boss_whom_everybody_fights()
    {
        Enter(HillInTheGarden, new(11, 3, 0));
        var tourist = new Tourist(Environment.GetEnvironmentVariable("VARNO_ASSETS")!);
        EnemyControllerBase? hill = null;
        Until(() =>
        {
            tourist.Go(1000);
            return (hill = Fight.Now.Foes.Find(foe => foe.mEnemy is { IsBoss: true, AllowAutoAim: true, Activate: true })?.mEnemy) is not null;
        }, 30);
        int lost = hill!.DmgHp;
        hill.Hurt(new() { dmg = 3 * hill.MaxHp });
        Assert.Equal((hill.MaxHp, 3 * hill.MaxHp), (hill.Hp, hill.DmgHp - lost));

        // Nor does it count for less than nothing.
        VarnoBattleServerManager room = VarnoBattleServerManager.Instance;
        for (int i = 0; i < 2; i++) room.AddPlayerDMG(GameServerService.Instance.PlayerIdentify, 2_000_000_000, 1, false);
        Assert.Equal(int.MaxValue, room.GetMainPlayerPower());
    }
}
