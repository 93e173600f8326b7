using Varno.Battle;
using Varno.Game.Rooms;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

[Trait("takes", "long")]
public sealed class LastMomentTests : SharedGame
{
    private const int Klapp = 11851;

    private void MeetWarden()
    {
        Begin(stages => (stages[Shared].s_STAGE, stages[Shared].w_BOSS_INTRO, stages[Shared].n_DIFFICULTY) = (stages[Klapp].s_STAGE, stages[Klapp].w_BOSS_INTRO, 1));
        Lines.Delay = .04;
        Gather();
        BeginTogether();
        Do("put 11.5 3");
        Both(() => UI.IsOpen(StageScreens.BossIntro), 30);
        Do("wait 2", "hold A", "wait 3", "release A");
    }

    private static void Beat()
    {
        EnemyControllerBase boss = Fight.Now.Foes.Select(f => f.mEnemy).First(f => f is { IsBoss: true })!;
        for (int i = 0; i < 20 && boss.Hp > 0; i++)
        {
            BulletBase.DmgStack told = Fight.Now.Hit;
            told.Begin(boss, Host, boss.Hp);
            boss.Hurt(new() { dmg = boss.MaxHp * 10, owner = Host });
            told.End(boss);
            told.Send();
        }
        Assert.True(boss.Hp <= 0);
    }

    [Theory]
    [InlineData("guest lies")]
    [InlineData("host lies")]
    [InlineData("both lie")]
    [InlineData("guest frozen")]
    [InlineData("guest cut off")]
    [InlineData("guest cut off for long")]
    [InlineData("guest anew")]
    public void Whatever_happens_as_the_Warden_falls_both_have_won(string what)
    {
        MeetWarden();
        string guest = Guest;
        if (what is "guest lies" or "both lie") Do("fall");
        if (what is "host lies" or "both lie") StageUpdate.GetMainPlayerVC()!.Hurt(new() { dmg = 1_000_000 });
        PlayOn(2);
        if (what == "guest anew") Other!.Dispose();
        if (what.StartsWith("guest cut off", StringComparison.Ordinal)) Lines.Cut(guest);
        Beat();
        if (what == "guest frozen") Frames(5 * 60);
        if (what == "guest cut off") Frames(5 * 60);
        if (what == "guest cut off for long") Frames(14 * 60);
        if (what == "guest anew")
        {
            Frames(10 * 60);
            Other = new Guest(Servers.Address, Folder + "-guest");
        }
        Both(() => StageUpdate.IsRewardUI(), 60);
        if (what is "guest frozen" or "guest cut off" or "guest cut off for long")
        {
            string log = "";
            for (int i = 0; i < 40; i++)
            {
                PlayOn(1);
                log += Other!.Now.State + "\n";
            }
            try { Do("see GoOnBtn within 20"); }
            catch (Exception e) { Assert.Fail(log + Other!.Said + e.Message); }
        }
        else Do("see GoOnBtn within 200");
        PlayOn(3);
        Assert.Equal(StageResult.Win, StageHelper.Instance.eLastStageResult);
        // Whoever ends his game in the result begins at home.
        Come();
        Both(() => Other!.Now.State.EndsWith("free", StringComparison.Ordinal), 10);
    }

    private static float Left(PvpBarUI bar) => (float)typeof(PvpBarUI).GetProperty("Left", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.GetValue(bar)!;

    [Theory, InlineData(.3f), InlineData(.45f), InlineData(.6f)]
    public void A_duel_ends_alike_for_both(float left)
    {
        Begin();
        Lines.Delay = .15;
        Gather(Courtyard);
        BeginTogether();
        Do("put 9 3");
        PlayOn(6);
        UI.Find(RoomScreens.DuelBar)!.SetTime(5);
        PlayOn(4.2f);
        while (left > 0 && UI.Find(RoomScreens.DuelBar) is PvpBarUI bar && Left(bar) > left) PlayOn(.02f);
        Do("hold A");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 60);
        string here = string.Join('|', Scenes.FindAll<Text>().Where(t => t.IsWorking).Select(t => t.Value).Where(t => t is "Won" or "Lost" or "A draw"));
        Do(here switch { "Won" => "read Lost", "Lost" => "read Won", _ => "read A draw" });
    }

    [Fact]
    public void A_rival_who_has_gone_for_good_can_be_beaten_to_the_end()
    {
        Begin();
        Gather(Courtyard);
        BeginTogether();
        string guest = Guest;
        Other!.Dispose();
        for (int i = 0; i < 170 * 60 && !UI.IsOpen(RoomScreens.DuelResult); i++)
        {
            if (StageUpdate.GetPlayerByID(guest) is { Hp: > 0 } rival && i % 60 == 0 && rival.selfBuffManager.listBuffs.Count == 0)
                rival.Hurt(new() { dmg = rival.MaxHp, owner = Host });
            if (i % 300 == 0 && StageUpdate.GetPlayerByID(guest) is { } one) Said2 += $"{i / 60}s hp {one.Hp} always {one.bNeedUpdateAlways} safe {one.IsInvincible} buffs {string.Join(' ', one.selfBuffManager.listBuffs.Select(b => b.refCTable.n_ID + ":" + b.fDuration))} {one.CurMainStatus}\n";
            Frames();
        }
        Assert.True(UI.IsOpen(RoomScreens.DuelResult), Said2);
    }

    private string Said2 = "";
}
