namespace Varno.Game;

/// <summary>The strip of bonuses on an icon or a stage.</summary>
public sealed class BonusInfoTag : Component
{
    /// <summary>One for each kind of bonus, with the text that gets its value.</summary>
    [Bound] private SceneObject[] sampleObj = [];
    [Bound] private RollingContent rollingContent = null!;
    /// <summary>Tells more when the strip is clicked.</summary>
    public CommonSubMenu? infoSub { get; set; }

    /// <summary>The bonuses of a stage.</summary>
    public void Setup(IEnumerable<InfoLabel> labels)
    {
        foreach (InfoLabel label in labels) AddBonusTag((int)label.bonusType, label.sValue);
    }

    /// <summary>Adds a bonus by its kind.</summary>
    public void AddBonusTag(int type, int value)
    {
        if (type < 1 || type > sampleObj.Length) return;
        SceneObject tag = sampleObj[type - 1].Copy(rollingContent.m_sample);
        tag.IsOn = true;
        tag.GetBelow<Text>(includeOff: true)!.Value = Signed(type, value);
    }

    /// <summary>A lower price has its own sign; the others are always more.</summary>
    internal static string Signed(int type, int value)
    {
        bool keepsSign = (BonusType)type is BonusType.BONUS_GOLD or BonusType.BONUS_PROF or BonusType.BONUS_APREDUCE or BonusType.BONUS_DROPRATE;
        return keepsSign && value < 0 ? value.Percent() : $"+{value.Percent()}";
    }

    public bool SetActive(bool act)
    {
        bool any = rollingContent.m_sample.ChildCount > 0;
        SceneObject.IsOn = act && any;
        return any;
    }

    public void StartRolling()
    {
        rollingContent.Setup();
        rollingContent.StartRolling();
    }

    public void StopRolling() => rollingContent.StopRolling();
    public void ClearContent() => rollingContent.Clear();

    public void OnTagClick()
    {
        if (infoSub is null) return;
        infoSub.OnShowSubMenu();
        infoSub.content.LocalPosition = default;
    }
}
