using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Game.Weapons;
using Varno.Screens.Heroes;
using Varno.Screens.Weapons;

namespace Varno.Screens.Tests;

/// <summary>A new player who does what Tiri shows, stage by stage, and nothing else. Only after the first two areas he polishes the weapons in hand whenever they are marked.</summary>
public sealed class GuidedPlayerTests : ServedGame
{
    private const int Quiet = 20, MostKeys = 300, LastGuided = 261;
    /// <summary>So much of a player's power is luck with his gear.</summary>
    private const float Luck = .01f;

    [Fact]
    public void Whoever_follows_Tiri_is_strong_enough_for_each_stage()
    {
        Start();
        Servers.StartsAtHome = false;
        Login();
        List<string> weak = [];
        foreach (STAGE_TABLE stage in Data.STAGE_TABLE_DICT.Values.Where(row => row is { n_TYPE: (int)StageType.Scenario, n_DIFFICULTY: 1 }))
        {
            if (Player.GetBattlePower() is var power && power < (1 - Luck) * stage.n_CP) weak.Add($"{stage.n_MAIN}-{stage.n_SUB} wants {stage.n_CP}, and there are {power} at level {Player.GetLV()}");
            Win(stage);
            GoHome();
            FollowTiri();
            if (stage.n_ID >= LastGuided) FollowMarks();
        }
        Assert.Empty(weak);
    }

    private static void Win(STAGE_TABLE stage)
    {
        Ask<string>(done => Net.StageStartReq(stage.n_ID, "", 0, done));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage.n_ID, Result = (sbyte)StageResult.Win, Star = (sbyte)StageClearStar.First }, done));
        Ask<bool>(done => TutorialUI.CheckTutorialStageEnd(stage.n_ID, () => done(true)));
    }

    private static void GoHome()
    {
        Until(() => !UIManager.Instance.IsLoading && UIManager.Instance.LastUI is not { IsLock: true });
        if (VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_HOMETOP) UIManager.Instance.BackToHometop();
        else VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.DEFAULT);
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && UIManager.Instance is { IsLoading: false, LastUI.IsLock: false }, 60);
    }

    /// <summary>Enter does what a lesson asks for, and closes what that brings; Escape leaves the page on which one ends.</summary>
    private static void FollowTiri()
    {
        int keys = 0;
        for (int quiet = 0; quiet < Quiet && (TutorialUI.IsTutorialing() || !UI.IsOpen(StageScreens.GoCheck)); quiet++)
        {
            VarnoUIBase? top = UIManager.Instance.LastUI;
            bool isThere = top is IHomeScreen or IStoryScreen;
            if (TutorialUI.IsTutorialing() || !isThere) quiet = 0;
            // He reads what he is asked.
            if (top is { IsSerious: true }) Frames(30);
            Strike(TutorialUI.IsTutorialing() || isThere || top is { TakesEnter: true } ? "Enter" : "Escape");
            Assert.True(++keys < MostKeys, $"Tiri leads nowhere from {top?.SceneObject.Name}");
        }
    }

    private static void FollowMarks()
    {
        foreach (int weapon in new[] { Me.MainWeaponID, Me.SubWeaponID }.Where(EquipHelper.Instance.CanPolish))
        {
            Assert.True(EquipHelper.Instance.IsAnyWeaponWorthALook());
            WeaponInfoUI? page = null;
            UI.Open(WeaponScreens.Weapon, ui => ui.Setup(weapon, WeaponPage.Level));
            Until(() => (page = UI.Find(new ScreenId<WeaponInfoUI>(WeaponScreens.Weapon.Layout))) is { IsLock: false });
            FeedingPanel feeding = page!.SceneObject.GetBelow<FeedingPanel>()!;
            feeding.SceneObject.GetBelow<AmountChooser>()!.OnMost();
            feeding.OnUpgradeGo();
            Until(() => !EquipHelper.Instance.CanPolish(weapon) && !page.IsLock);
            page.OnClickCloseBtn();
            Until(() => !EngineObject.Exists(page));
        }
    }

    private static void Strike(string key)
    {
        Keyboard.Feed(key, true);
        Frames(2);
        Keyboard.Feed(key, false);
        Frames(10);
    }
}
