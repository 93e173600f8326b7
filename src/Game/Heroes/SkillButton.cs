namespace Varno.Game.Heroes;

/// <summary>The card of a skill: its picture, and whether it is chosen, in use, locked or new. Layouts may give it room for name and level.</summary>
public sealed class SkillButton : IconBase
{
    public enum StatusType { DEFAULT = 0, EQUIPPED = 1, LOCKED = 2, UNLOCKED = 3 }

    [Bound] private SceneObject lockIcon = null!, selectionFrame = null!, buttonEquipped = null!;
    [Bound(Optional = true)] private SceneObject? imgRedDot, tile;
    [Bound(Optional = true)] private Text? textLevel, textSkillName, textSkillTip;
    /// <summary>A large picture of what the skill is like.</summary>
    [Bound(Optional = true)] private Image? skillShowcase;

    private int _level;

    public SKILL_TABLE? Row { get; private set; }
    public StatusType Status { get; private set; }

    /// <summary>A number that no skill has shows an empty, locked card.</summary>
    public void Setup(int skillId, int level, StatusType status, string text = "", int index = 0, CallbackIdx? clicked = null)
    {
        (Row, _level) = (Data.SKILL_TABLE_DICT.GetValueOrDefault(skillId), level);
        Status = Row is null ? StatusType.LOCKED : status;
        bool isLocked = Status == StatusType.LOCKED;
        if (Row is null) ShowUnknown(index, clicked);
        else Setup(index, AssetBundleScriptableObject.Instance.GetIconSkill(Row.s_ICON), Row.s_ICON, clicked, !isLocked);
        tile.Show(Row is null);
        // On a mere picture a text tells when it opens, and needs the lock's place.
        (lockIcon.IsOn, buttonEquipped.IsOn) = (isLocked && (text.Length == 0 || textSkillName is not null), Status == StatusType.EQUIPPED);
        if (textLevel is not null) textLevel.Value = text;
        Describe(Row is null ? "" : SkillTexts.Name(Row), Row is null ? "" : SkillTexts.Tip(Row, level));
        ShowShowcase();
        EnableRedDot(false);
        SetSelected(false);
    }

    /// <summary>Says beside a mere picture what the skill does; to be called by its click.</summary>
    public void Explain(int _)
    {
        if (Row is not null) UI.Open(PopupDescUI.Id, words => words.Setup(SceneObject.Rect!, SkillTexts.Name(Row), SkillTexts.Tip(Row, _level)));
    }

    private void ShowShowcase()
    {
        if (skillShowcase is null) return;
        string picture = Row?.s_SHOWCASE ?? "";
        skillShowcase.Show(!picture.IsNullString());
        if (!picture.IsNullString()) skillShowcase.Load(AssetBundleScriptableObject.Instance.GetShowcase(picture), picture, Color.White);
    }

    /// <summary>Says something else than the skill's own name and text, as for one that nobody knows yet.</summary>
    public void Describe(string name, string tip)
    {
        if (textSkillName is not null) textSkillName.Value = name;
        if (textSkillTip is null) return;
        textSkillTip.Value = tip;
        // A name alone stands in the middle.
        textSkillTip.Show(tip.Length > 0);
    }

    /// <summary>A place whose skill nobody knows yet can be chosen, too.</summary>
    private void ShowUnknown(int index, CallbackIdx? clicked)
    {
        Setup(index, "", "", clicked);
        (imgIcon.Sprite, imgIcon.Color) = (Theme.Picture("icons/unknown"), grey);
    }

    public void SetSelected(bool on) => selectionFrame.IsOn = on;
    public void EnableRedDot(bool on) => imgRedDot.Show(on);
}
