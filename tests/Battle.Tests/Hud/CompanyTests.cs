namespace Varno.Battle.Tests;

public class CompanyTests : HudFixture
{
    private readonly Hero _me = Make<Hero>("me"), _mate = Make<Hero>("mate");
    private int _risen;

    public CompanyTests()
    {
        (StageRun.Current, StageHelper.Instance.nLastStageID) = (new() { IsCoop = true }, 1);
        (VarnoConst.CORP_AUTO_CONTINUE, VarnoConst.CORP_FAILED_TIME) = (10, 4);
        foreach (Hero hero in new[] { _me, _mate })
        {
            hero.sPlayerID = hero.sPlayerName = hero.sNetSerialID;
            Fight.Now.Players.Add(hero);
            _hud.AddVarnoCharacter(hero);
        }
        GenericEventManager.Instance.AttachEvent<string, bool, float, float>(EventManager.ID.STAGE_CONTINUE_PLATER, (_, _, _, _) => _risen++);
    }

    private static void Fall(Hero hero)
    {
        hero.Hp = 0;
        hero.UpdateHurtAction();
    }

    private string Wait(int slot) => _hud.SceneObject.GetAllBelow<HeroSlot>()[slot].Transform.FindDeep("reborntime")!.SceneObject.Get<Text>()!.Value;

    [Fact]
    public void A_fallen_mate_shows_when_he_gets_up()
    {
        Fall(_mate);
        Assert.Equal("10", Wait(1));
        Frames(240);
        Assert.Equal("8", Wait(1));
    }

    /// <summary>His portrait moves up, and a battle that stands still lets nobody rise.</summary>
    [Fact]
    public void A_fallen_mate_waits_no_longer_when_somebody_else_goes()
    {
        Hero third = Make<Hero>("third");
        third.sPlayerID = third.sPlayerName = third.sNetSerialID;
        _hud.AddVarnoCharacter(third);
        Fall(third);
        Frames(240);
        Assert.Equal("8", Wait(2));
        _hud.RemoveVarnoCharacter(_mate);
        Assert.Equal("8", Wait(1));
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(120);
        Assert.Equal("8", Wait(1));
    }

    [Fact]
    public void Whoever_has_fallen_himself_reads_the_same_seconds_in_both_places()
    {
        Fall(_me);
        Frames(90);
        Assert.Equal("10", Wait(0));
        _hud.ShowContinueSelect();
        Frames(150);
        Assert.Equal("8", Wait(0));
        VarnoGameManager.Instance.IsGamePause = true;
        Frames(600);
        Assert.Equal(("8", 0), (Wait(0), _risen));
    }

    [Fact]
    public void The_host_allows_one_rise_in_three_seconds()
    {
        Assert.True(_hud.CheckPlayerCanReborn("mate"));
        Frames(120);
        Assert.False(_hud.CheckPlayerCanReborn("mate"));
        Assert.True(_hud.CheckPlayerCanReborn("other"));
        Frames(70);
        Assert.True(_hud.CheckPlayerCanReborn("mate"));
    }

    [Theory]
    [InlineData(false, 720, 1, false)]      // a mate stands: he gets up by himself once the mate has gone
    [InlineData(true, 260, 0, true)]        // all lie on the ground for too long
    public void Whoever_waits_gets_up_unless_nobody_stands(bool allFall, int frames, int risen, bool isLost)
    {
        Fall(_me);
        if (allFall) Fall(_mate);
        _hud.ShowContinueSelect();
        Frames(frames);
        if (!allFall) Fight.Now.Players.Remove(_mate);
        Frames(2);
        Assert.Equal((risen, isLost), (_risen, StageHelper.Instance.eLastStageResult == StageResult.Lose));
    }

    /// <summary>All that is left to press leads home, and a gamepad's A also jumps.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Keys_answer_only_for_whoever_can_pay(int drops, bool answer)
    {
        PlayerNetManager.Instance.dicItem[VarnoConst.ITEMID_CONTINUE] = new() { netItemInfo = new() { ItemID = VarnoConst.ITEMID_CONTINUE, Stack = drops } };
        Fall(_me);
        _hud.ShowContinueSelect();
        Frames(120);
        Assert.Equal(answer, _hud.TakesArrows);
    }

    /// <summary>A shot that still flew has felled him with the last foe.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_won_gets_up_at_once_and_pays_nothing(bool inCompany)
    {
        StageRun.Current = new() { IsCoop = inCompany };
        Fall(_me);
        VarnoBattleUtility.GlobalInvincible = true;
        _hud.ShowContinueSelect();
        Assert.Equal((1, false), (_risen, _hud.SceneObject.GetAllBelow<FallenPanel>(includeOff: true)[0].SceneObject.IsOn));
    }
}
