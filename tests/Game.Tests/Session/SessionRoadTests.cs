using Varno.Battle;
using Varno.Game.Account;
using Varno.Game.Rooms;

namespace Varno.Game.Tests;

/// <summary>What the start-up sets going, and what works by itself from then on.</summary>
public sealed class SessionRoadTests : ServedGame
{
    /// <summary>A scene in which nothing happens.</summary>
    private const string Elsewhere = "elsewhere";

    private sealed class Foe : EnemyControllerBase;

    [Fact]
    public void A_player_who_leaves_is_reminded_of_full_energy_until_coming_back()
    {
        Start();
        Login();
        PlayerHelper player = PlayerHelper.Instance;
        Me.ActionPoint = player.GetStaminaLimit() - 5;
        Me.ActionPointTimer = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        Leave(true);
        (string _, string text, DateTime at) = Assert.Single(Notifications.Scheduled);
        Assert.Equal(LocalizationManager.Instance.GetStr("MESSAGE_PUSH_AP"), text);
        Assert.Equal(5 * VarnoConst.AP_RECOVER_TIME, (at - WallClock.Now).TotalMinutes, 0.1);
        Leave(false);
        Assert.Empty(Notifications.Scheduled);

        VarnoPlayerLocalData.Instance.SaveData.Setting.SettingNotify.AP = false;
        Leave(true);
        Assert.Empty(Notifications.Scheduled);

        static void Leave(bool away)
        {
            AppEvents.Pause(away);
            Frames();
        }
    }

    /// <summary>Sound and picture are the device's, whoever plays.</summary>
    [Fact]
    public void Whoever_has_muted_the_game_and_begins_anew_does_not_hear_it_again()
    {
        Start();
        Login();
        SaveData save = VarnoPlayerLocalData.Instance.SaveData;
        string gone = save.CurrentPlayerID;
        (save.Setting.BgmMute, save.Setting.SoundVol, save.Setting.JumpClassic) = (true, 0.25f, 1);
        VesaPROManager.ForgetPlayer();
        Assert.Equal((true, 0.25f, 0, false), (save.Setting.BgmMute, save.Setting.SoundVol, save.Setting.JumpClassic, save.DictInGameData.ContainsKey(gone)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_content_server_of_a_shop_goes_before_the_usual_one(bool named)
    {
        StartServers();
        Boot();
        Publisher.ChannelId = "shop";
        if (named) (Publisher.ContentAddress, ServerConfig.ContentAddress) = (ServerConfig.ContentAddress + "/", "http://127.0.0.1:9");
        UntilTitle();
        Assert.Equal(named ? 0 : 4, Said.Count(line => line.Contains("names no content server", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_time_left_is_told_in_the_largest_unit()
    {
        Start();
        static string Of(string key) => LocalizationManager.Instance.GetStr(key);
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        foreach ((long left, int count, string unit) in new[] { (86401L, 1, "TIME_DAY"), (86400, 24, "TIME_HOUR"), (3600, 60, "TIME_MINUTE"), (61, 1, "TIME_MINUTE") })
            Assert.Contains(count + Of(unit), VarnoGameUtility.GetRemainTimeText(now + left));
        foreach (long left in new[] { 60, 1, 0, -500 }) Assert.Equal(Of("TIME_LESS_THAN_MINUTE"), VarnoGameUtility.GetRemainTimeText(now + left));
        Assert.Equal(("", false), (VarnoGameUtility.GetRemainTimeText(now, now, out bool remain), remain));
        Assert.Equal($"61{Of("TIME_MINUTE")} 1{Of("TIME_SECOND")}", VarnoGameUtility.GetRemainTimeTextDetail(3661, false, true));
    }

    [Fact]
    public void A_scene_changes_once_at_a_time_and_leaves_nothing_of_a_battle_behind()
    {
        Start();
        Login();
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        string bundle = AssetsBundleManager.Instance.GetListNotyetDownload()[0];
        var told = new List<float>();
        GenericEventManager.Instance.AttachEvent<float>(EventManager.ID.UPDATE_SCENE_PROGRESS, told.Add);

        scenes.ListExtraLoadingAssets.Add(bundle);
        Change(VarnoSceneManager.SCENE_NAME_STAGE_TEST);
        Assert.Contains(0.5f, told);
        Assert.Equal((1f, true, 0), (told[^1], told.SequenceEqual(told.Order()), scenes.ListExtraLoadingAssets.Count));

        (VarnoPlayerLocalData.Instance.SaveData.RecoveryNetGameData, StageUpdate.bIsHost) = ("half a battle", false);
        VarnoBattleServerManager.Instance.goStageData = new(BattleType.PVE, 111);
        SceneObject foe = new("foe");
        foe.Add<Foe>();
        foe.KeepAcrossScenes();
        Change(Elsewhere);
        Frames();
        Assert.Equal(("", true, false), (VarnoPlayerLocalData.Instance.SaveData.RecoveryNetGameData, StageUpdate.bIsHost, EngineObject.Exists(foe)));
        Assert.False(VarnoBattleServerManager.Instance.IsMultiply);

        told.Clear();
        Ask<bool>(done => scenes.AdditiveScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN, () => done(true), [bundle]));
        Assert.Equal((VarnoSceneManager.SCENE_NAME_GUILD_MAIN, 1f), (scenes.NowScene, told[^1]));
        Ask<bool>(done => scenes.UnloadScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN, () => done(true)));
        Assert.Equal((Elsewhere, true), (scenes.NowScene, scenes.IsActiveScene(Elsewhere)));

        // The way to the title begins while the guild's house is on its way.
        foreach (int frames in new[] { 0, 1, 2, 3 })
        {
            scenes.AdditiveScene(VarnoSceneManager.SCENE_NAME_GUILD_MAIN, () => Assert.Fail("it came too late"));
            Frames(frames);
            if (scenes.NowScene == VarnoSceneManager.SCENE_NAME_GUILD_MAIN) break;
            Ask<bool>(done => scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.BLACK, () => done(true)));
            Frames(120);
            Assert.Equal((VarnoSceneManager.SCENE_NAME_TITLE, VarnoSceneManager.SCENE_NAME_TITLE), (scenes.NowScene, Assert.Single(Scenes.Loaded).Name));
        }

        // Whoever would rather go back to the title needn't wait for a battle that can't begin.
        scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_STAGE_TEST, VarnoSceneManager.LoadingType.BLACK, () => Assert.Fail("it was broken off"));
        Frames(10);
        Ask<bool>(done => scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.BLACK, () => done(true)));
        Frames(120);
        Assert.Equal((VarnoSceneManager.SCENE_NAME_TITLE, true), (scenes.NowScene, scenes.IsActiveScene(VarnoSceneManager.SCENE_NAME_TITLE)));

        void Change(string scene) => Ask<bool>(done =>
        {
            scenes.ChangeScene(scene, VarnoSceneManager.LoadingType.BLACK, () => done(true));
            scenes.ChangeScene(VarnoSceneManager.SCENE_NAME_WORLD_VIEW, VarnoSceneManager.LoadingType.BLACK, () => Assert.Fail("another change is under way"));
        });
    }
}
