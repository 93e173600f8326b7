using Varno.Game.Heroes;
using Varno.Game.Home;
using Varno.Screens.Gear;

namespace Varno.Screens.Rewards;

/// <summary>A new level, and what it makes better. It can't be closed before the player has seen that.</summary>
public sealed class LvupUI : VarnoUIBase, ILevelUpScreen
{
    private const float FadeTime = 0.3f, GrowTime = 0.3f;

    [Bound] private Text lvupText = null!, textOpens = null!;
    [Bound] private RectTransform rtBg = null!;
    [Bound] private CanvasGroup canvasGroupInfo = null!;
    /// <summary>The old value, then the new one.</summary>
    [Bound] private Text[] textLV = [], textEnergy = [], textAtk = [], textHp = [], textDef = [];

    public void Play()
    {
        OpenSE = SystemSE.NONE;
        PlayUISE(SystemSE.COUNT_STOP);
        PlayUISE(SystemSE.RESULT);
        Grow(0);
        canvasGroupInfo.Alpha = 0;
        Color color = lvupText.Color;
        Tweens.Value(SceneObject, 0f, 1f, FadeTime, (float part) => lvupText.Color = color.Fade(part)).IgnoreTimeScale()
            .OnComplete(() => Tweens.Value(SceneObject, 0f, 1f, GrowTime, (float part) => Grow(part)).IgnoreTimeScale().OnComplete(SetInfo));
    }

    /// <summary>As a whole, with all that stands in it.</summary>
    private void Grow(float part) => rtBg.LocalScale = new(1, part, 1);

    private void SetInfo()
    {
        int level = Player.GetLV(), last = VarnoGameManager.Instance.LevelBefore;
        if (last < 1 || last >= level) last = level - 1;
        EXP_TABLE now = Data.EXP_TABLE_DICT.GetValueOrDefault(level) ?? new(), before = Data.EXP_TABLE_DICT.GetValueOrDefault(last) ?? new();
        Show(textLV, last, level);
        Show(textEnergy, before.n_STAMINA, now.n_STAMINA);
        // The level gives only a part of what stands in the player's profile and over a hero in a fight.
        PlayerStatus whole = StatusHelper.Instance.GetPlayerFinalStatus();
        ShowRaised(textAtk, Suits.Attack, whole.nATK, now.n_RANK_ATK - before.n_RANK_ATK);
        ShowRaised(textHp, Suits.Health, whole.nHP, now.n_RANK_HP - before.n_RANK_HP);
        ShowRaised(textDef, Suits.Defence, whole.nDEF, now.n_RANK_DEF - before.n_RANK_DEF);
        string opened = string.Join(" · ", UIOpenChk.OpenedSince(last));
        textOpens.Value = opened.Length > 0 ? Texts.GetStr("LEVEL_UP_OPENS", opened) : "";
        canvasGroupInfo.Alpha = 1;
        LetSee();
        PlayUISE(SystemSE.STAR);
    }

    private static void ShowRaised(Text[] pair, int value, int whole, int gain) => Show(pair, Suits.Raise(value, whole - gain), Suits.Raise(value, whole));

    private static void Show(Text[] pair, int before, int now) =>
        (pair[0].Value, pair[1].Value) = (before.Grouped(), now.Grouped());

    public override void OnClickCloseBtn()
    {
        if (HasBeenSeen) base.OnClickCloseBtn();
    }
}
