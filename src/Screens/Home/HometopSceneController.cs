using Varno.Game.Events;
using Varno.Game.Heroes;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Game.Tutorial;
using Varno.Screens.Heroes;
using STAGE_END_GO = Varno.Game.Stages.StageHelper.STAGE_END_GO;

namespace Varno.Screens.Home;

/// <summary>The home scene. On every arrival it readies background, hero and home screen in this order, and then opens what the player came for.</summary>
public sealed partial class HometopSceneController : VarnoSceneController
{
    private const string PATH_BG = "prefab/hometop/bg/", PATH_BG_BASE = "MAINBG_BASE_001";

    /// <summary>What is switched off while other screens cover the home screen.</summary>
    [TemplateField] private List<SceneObject> arrayDisable = [];
    [Bound] private Transform CharacterPos = null!;
    [Bound] private Transform bgPos = null!;
    [Bound] private Camera characterCamera = null!;

    private string useBg = PATH_BG_BASE;
    private STAGE_END_GO dayChangeKeep;
    private float _usualFov, _usualBackground;
    private (int, int) _screen;

    private static UIManager Screens => UIManager.Instance;
    private static StageHelper Stages => StageHelper.Instance;

    public Transform GetCharacterPos() => CharacterPos;

    protected override void OnCreated()
    {
        base.OnCreated();
        (_usualFov, _usualBackground) = (characterCamera.FieldOfView, bgPos.LocalScale.X);
        GenericEventManager.Instance.AttachEvent<CHARACTER_TABLE, WEAPON_TABLE?, SKIN_TABLE?>(EventManager.ID.UPDATE_RENDER_CHARACTER, UpdateCharacter);
        GenericEventManager.Instance.AttachEvent<bool>(EventManager.ID.UPDATE_HOMETOP_RENDER, UpdateHometopRender);
    }

    protected override void OnStarted() => Net.LoggingIn = false;

    protected override void OnDisabled()
    {
        base.OnDisabled();
        GenericEventManager.Instance.DetachEvent<CHARACTER_TABLE, WEAPON_TABLE?, SKIN_TABLE?>(EventManager.ID.UPDATE_RENDER_CHARACTER, UpdateCharacter);
        GenericEventManager.Instance.DetachEvent<bool>(EventManager.ID.UPDATE_HOMETOP_RENDER, UpdateHometopRender);
        if (UIManager.HasInstance) UI.Find(HometopUI.Id)?.OnClickCloseBtn();
    }

    /// <summary>The window may change its shape at any time. A wider one brings hero and background nearer until he fills it from head to foot; from there on only the background grows, above the ledge on which he stands.</summary>
    protected override void OnFrame()
    {
        const float HeroFills = 2.35f, Ledge = -2.34f;
        if (_screen == (Screen.Width, Screen.Height)) return;
        _screen = (Screen.Width, Screen.Height);
        float fov = _usualFov;
        VarnoGameUtility.SetNewFov(ref fov, HeroFills);
        characterCamera.FieldOfView = fov;
        float larger = MathF.Max(1, Screen.Width / (float)Screen.Height / HeroFills);
        bgPos.LocalScale = new(_usualBackground * larger);
        bgPos.LocalPosition = bgPos.LocalPosition with { Y = Ledge * (1 - larger) };
    }

    protected override void SceneInit()
    {
        if (!VarnoSceneManager.Instance.IsActiveScene(VarnoSceneManager.SCENE_NAME_HOMETOP)) return;
        LoadBackground(() => VarnoBattleServerManager.Instance.CheckReturnLastNetGame(() => TutorialUI.LoadTutorialUIByAB(() =>
            UI.FindOrOpen(HometopUI.Id, Arrive))));
    }

    private void LoadBackground(Action done)
    {
        useBg = ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_HOMETOP, VarnoGameManager.Instance.ServerUnixTimeNowUTC).Find(e => !e.s_IMG.IsNullString())?.s_IMG ?? PATH_BG_BASE;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>(PATH_BG + useBg, useBg, template =>
        {
            if (!Exists(this)) return;
            if (template is not null)
            {
                HeroOnDisplay.Clear(bgPos);
                template.Copy(bgPos);
            }
            done();
        });
    }

    private void Arrive(HometopUI home)
    {
        if (!Exists(this)) return;
        GameServerService service = GameServerService.Instance;
        home.Setup(this, service.DayChange);
        ShowStandbyHero();
        dayChangeKeep = STAGE_END_GO.HOMETOP;
        // A new day begins with its presents; what the player came for opens after them, and a lesson gives way to them.
        if (service.DayChange)
        {
            service.DayChange = false;
            if (Stages.nStageEndGoUI != STAGE_END_GO.LOGIN_BONUS) dayChangeKeep = Stages.nStageEndGoUI;
            Stages.nStageEndGoUI = STAGE_END_GO.LOGIN_BONUS;
        }
        UpdateHometopState(home);
    }

    public void UpdateHometopRender(bool active)
    {
        foreach (SceneObject o in arrayDisable) o.IsOn = active;
        if (active) Screens.StartRoutine(CharacterHelper.Instance.CheckCharacterUpgrades(null));
    }
}
