using Varno.Game.Heroes;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Recruiting;

/// <summary>Who or what came out: first a shadow before the moon, then all of it.</summary>
public sealed class GachaResultUI : VarnoUIBase
{
    public static readonly ScreenId<GachaResultUI> Id = new("UI_GachaResult");
    /// <summary>So long whoever came out is seen after his shadow, however fast the player goes on.</summary>
    private const float Look = 1.3f;
    private const float Shadow = 0.7f, Light = 0.5f, Board = 0.3f;

    [Bound] private Image flash = null!, rays = null!, aura = null!;
    [Bound] private ModelFigure renderModel = null!;
    [Bound] private ItemIconWithAmount icon = null!;
    [Bound] private SceneObject present = null!, imgNew = null!, skills = null!, skipAllBtn = null!, sparkle = null!;
    [Bound] private Text textName = null!;
    [Bound] private Image[] ticks = [];
    [Bound] private SkillButton imgSkl01 = null!, imgSkl02 = null!;
    [Bound] private CanvasGroup canvasBoard = null!;

    private bool isShowComplete, _isLastOne;
    private string? _voice;

    protected override string? Speaker => _voice;

    public void Setup(NetRewardInfo reward, bool isNew, bool isLastOne)
    {
        (_isLastOne, _EscapeEvent) = (isLastOne, EscapeEvent.CLOSE_UI);
        int rare = reward.Rarity();
        Color glow = Prizes.Glow(rare);
        (rays.Color, aura.Color) = (glow.Fade(0.75f), glow.Fade(0.8f));
        for (int i = 0; i < ticks.Length; i++) ticks[i].Color = i < rare ? glow : Theme.Color("ink").Fade(0.6f);
        textName.Value = reward.Name();
        (imgNew.IsOn, skipAllBtn.IsOn) = (isNew, !isLastOne);
        CHARACTER_TABLE? hero = reward.IsKind(RewardType.Character) ? Tables.GetCharacterTable(reward.RewardID) : null;
        bool hasModel = hero is not null || reward.IsKind(RewardType.Weapon);
        (renderModel.SceneObject.IsOn, present.IsOn, skills.IsOn, sparkle.IsOn) = (hasModel, !hasModel, hero is not null, hasModel);
        PlayUISE((SystemSE)119);
        Tweens.Value(flash, 1, 0, 0.4f, a => flash.Color = Color.White.Fade(a));
        Tweens.Value(rays, 0, 360, 60, (float turn) => rays.Transform.LocalEuler = new(0, 0, turn));
        if (hero is not null)
        {
            _voice = AudioLib.GetVoice(hero);
            renderModel.Show(hero.n_ID, 0, ModelFigure.Plain);
            imgSkl01.Setup(hero.n_SKILL1, 1, SkillButton.StatusType.DEFAULT, clicked: imgSkl01.Explain);
            imgSkl02.Setup(hero.n_SKILL2, 1, SkillButton.StatusType.DEFAULT, clicked: imgSkl02.Explain);
        }
        else if (hasModel) renderModel.ShowWeapon(reward.RewardID);
        else icon.ShowReward(reward, OnClickCloseBtn);
        if (!hasModel) Tweens.Value(present, 0.5f, 1, 0.3f, (float size) => present.Transform.LocalScale = new(size)).With(Ease.BackOut);
        StartRoutine(Reveal(hasModel));
    }

    private IEnumerator<Wait?> Reveal(bool hasModel)
    {
        canvasBoard.Alpha = 0;
        if (hasModel)
        {
            // A shadow first: who is it?
            RawImage model = renderModel.SceneObject.Get<RawImage>()!;
            Color dark = Theme.Color("ink");
            Tweens.Value(model, 0, 1, Shadow + Light, t => model.Color = model.Texture is null ? Color.Clear : Color.Lerp(dark, Color.White, Math.Clamp((t * (Shadow + Light) - Shadow) / Light, 0, 1)));
            yield return Wait.Seconds(Shadow);
            PlayUISE((SystemSE)120);
        }
        canvasBoard.TweenAlpha(1, Board);
        yield return Wait.Seconds(hasModel ? Look : Board);
        isShowComplete = true;
    }

    public override void OnClickCloseBtn()
    {
        if (!isShowComplete || IsLock) return;
        if (!_isLastOne) PlayUISE(SystemSE.OTHER_TIP);
        base.OnClickCloseBtn();
    }

    public void OnSkipAll()
    {
        UI.Find(GachaSceneController.Id)?.SkipGacha(-1);
        isShowComplete = true;
        OnClickCloseBtn();
    }
}
