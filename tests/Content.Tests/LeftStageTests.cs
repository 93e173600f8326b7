using Varno.Battle;
using Varno.Game.Friends;
using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>Whoever leaves a stage in the middle takes nothing of it into the next one.</summary>
public sealed class LeftStageTests : ServedGame
{
    /// <summary>What calls a tin bird.</summary>
    private const int Call = 16011;

    [Fact]
    public void Nobody_moves_before_a_stage_begins_and_companions_stay_behind()
    {
        Start();
        Login();
        bool hasBegun = false;
        GenericEventManager.Instance.AttachEvent(EventManager.ID.BATTLE_START, () => hasBegun = true);
        for (int visit = 0; visit < 2; visit++)
        {
            hasBegun = false;
            Until(() => Desktop.Travel.To(Data.STAGE_TABLE_DICT[111], Servers));
            Until(() => VarnoSceneManager.Instance.IsLoading);
            Until(() =>
            {
                Assert.True(hasBegun || !GameLogicUpdateManager.Instance.isStart, $"stage {visit + 1} moves while it loads");
                return hasBegun;
            }, 60);
            Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
            VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
            Assert.Empty(Scenes.FindAll<Screens.Heroes.RenderTextureObj>());       // whoever stood on a page at home
            StageResManager.LoadBulletBySkillTable(Data.SKILL_TABLE_DICT[Call]);
            PetControllerBase? bird = null;
            Until(() => (bird = PetControllerBase.Call(hero, Data.PET_TABLE_DICT[(int)Data.SKILL_TABLE_DICT[Call].f_EFFECT_X], hero.PlayerSkills[0], 600, 1, null)) is not null);
            Playback hum = hero.Sounds.SoundSource.PlaySE("BattleSE", "bt_burn_lp");
            Until(() => hum.Status == PlaybackStatus.Playing);
            IBattle.Current.Leave();
            Until(() => UI.Find(CommonUI.Urgent) is { IsLock: false });
            Until(() => hum.Paused);
            UI.Find(CommonUI.Urgent)!.OnClickYes();
            Until(() =>
            {
                Assert.True(hum.Paused || hum.Status == PlaybackStatus.Removed || !VarnoSceneManager.Instance.IsLoading, "what the pause held hums on under the loading page");
                return VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false };
            }, 60);
            Assert.False(EngineObject.Exists(bird) && bird!.SceneObject.IsOnInHierarchy, "the tin bird has come home");
        }
    }

    /// <summary>The answer to the stage's end logs the player in again, in the middle of its result.</summary>
    [Fact]
    public void Friends_see_that_a_stage_is_over_also_when_a_new_day_has_begun_in_it()
    {
        Start();
        Login();
        VarnoPlayerLocalData.Instance.SaveData.LastChoseServiceZoneID = 1;
        Until(() => Desktop.Travel.To(Data.STAGE_TABLE_DICT[111], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false }, 60);
        Assert.Equal(UserStatus.Fighting, SeenAs());
        WallClock.Set(WallClock.UtcNow.AddDays(1));
        bool isNew = false;
        VarnoCommunityManager.Instance.OnServerConnectedEvent += () => isNew = true;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_END_REPORT);
        Until(() => isNew && VarnoGameManager.Instance.IsLogin, 60);
        Assert.Equal(UserStatus.Online, SeenAs());
    }
}
