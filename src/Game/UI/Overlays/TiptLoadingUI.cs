using Varno.Game.Controls;
using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>The page of a long load: a hero, a tip that the player can change, and how far everything is. On the way into a stage one sees where it lies.</summary>
public sealed class TiptLoadingUI : Component, ILoadingState
{
    private const string format = "_loading";
    /// <summary>A slow picture holds no scene up for longer.</summary>
    private const float Patience = 2;
    /// <summary>Tips about foes and weapons that a beginner has yet to meet.</summary>
    private const string Later = "TIP_LATER";
    /// <summary>The tip about the keyboard. Whoever plays with a gamepad has none in his hands.</summary>
    private const string Keys = "TIP_KEYS";
    /// <summary>At this level he has met them.</summary>
    private const int HasMetThem = 10;

    [Bound] private VarnoBgExt place = null!;
    [Bound] private Image imgCharacter = null!;
    [Bound] private Text textCharacterName = null!;
    [Bound] private Text textProgress = null!;
    [Bound] private Text textLoadingTip = null!;
    [Bound] private Gauge sliderFill = null!;

    private string[] arrTipKey = [];
    private bool isSystemInit;
    private float progressResource, progressScene, progressStageRes;

    public bool IsComplete { get; set; }
    public object[]? Params { get; set; }

    protected override void OnCreated()
    {
        bool isBeginner = Player.GetLV() < HasMetThem, hasKeys = !InputManager.Instance.IsGamepadInUse;
        arrTipKey = [.. VarnoTextDataManager.Instance.TIP_TABLE_DICT.Keys.Where(tip => (!isBeginner || !tip.StartsWith(Later, StringComparison.Ordinal)) && (hasKeys || tip != Keys))];
    }

    protected override void OnEnabled()
    {
        this.Hear<float>(EventManager.ID.UPDATE_SCENE_PROGRESS, SceneMoved);
        this.Hear<float>(EventManager.ID.UPDATE_LOADING_PROGRESS, ResourceMoved);
        this.Hear<float>(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, StageMoved);
    }

    protected override void OnDisabled()
    {
        IsComplete = true;
    }

    // A second bundle begins at 0 again; the bar never goes back.
    private void SceneMoved(float part) => progressScene = MathF.Max(progressScene, part);
    private void ResourceMoved(float part) => progressResource = MathF.Max(progressResource, part);
    private void StageMoved(float part) => progressStageRes = MathF.Max(progressStageRes, part);

    protected override void OnStarted()
    {
        isSystemInit = AudioManager.Instance.IsInitSystemSE;
        if (Params is [_, _, > 0f]) place.ChangeBackground(StageHelper.Instance.LastStage?.s_BG);
        ShowTip();
        ShowProgress();
        CHARACTER_TABLE[] heroes = Tables.GetCharacterByLoading();
        if (heroes.Length == 0 || !isSystemInit)
        {
            if (heroes.Length > 0) ShowName(heroes[0]);
            IsComplete = true;
            return;
        }
        CHARACTER_TABLE hero = heroes[LooseRandom.Range(0, heroes.Length)];
        ShowName(hero);
        Tweens.Call(SceneObject, Patience, () => IsComplete = true).IgnoreTimeScale();
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<Sprite>(AssetBundleScriptableObject.Instance.m_texture_loading, hero.s_ICON + format, picture =>
        {
            if (picture is not null && Exists(this)) (imgCharacter.Sprite, imgCharacter.Color) = (picture, Color.White);
            IsComplete = true;
        });
    }

    private void ShowName(CHARACTER_TABLE hero) => textCharacterName.Value = Tables.GetHeroName(hero.n_ID);

    private void ShowTip()
    {
        if (arrTipKey.Length > 0) textLoadingTip.Value = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.TIP_TABLE_DICT, arrTipKey[LooseRandom.Range(0, arrTipKey.Length)]);
    }

    public void OnClickUpdateTipBtn()
    {
        ShowTip();
        if (isSystemInit) VarnoUIBase.PlayUISE(SystemSE.OTHER_TIP);
    }

    protected override void OnFrame()
    {
        if (Params is not [float scene, float resource, float stage]) return;
        // From empty to full in half a second at the fastest.
        float target = progressScene * scene + progressResource * resource + progressStageRes * stage, step = 2 * GameTime.RealDelta;
        float shown = sliderFill.Amount + Math.Clamp(target - sliderFill.Amount, -step, step);
        if (shown == sliderFill.Amount) return;
        sliderFill.Jump(shown);
        ShowProgress();
    }

    private void ShowProgress() => textProgress.Value = ((int)(sliderFill.Amount * 100)).Percent();
}
