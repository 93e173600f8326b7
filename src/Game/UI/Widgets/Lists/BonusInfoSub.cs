using Varno.Game.Events;
using Varno.Game.Guild;

namespace Varno.Game;

/// <summary>A bonus that a stage has now, from a festival, from a service that the player has bought, or from an ore that his guild burns.</summary>
/// <param name="remainTime">When it ends, in seconds since 1970; 0 for never.</param>
/// <param name="eventTable">Only a festival has one.</param>
public sealed record InfoLabel(BonusType bonusType, int sValue, long remainTime, EVENT_TABLE? eventTable)
{
    /// <summary>Those of festivals come first.</summary>
    public static List<InfoLabel> Of(int stageID)
    {
        if (!Data.STAGE_TABLE_DICT.TryGetValue(stageID, out STAGE_TABLE? stage)) return [];
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        List<InfoLabel> found = [];
        foreach (EVENT_TABLE row in ExtendDataHelper.Instance.GetEventTableByType(EventType.EVENT_BONUS, now))
            if (StageBonus.Means(row, stage))
                found.Add(new((BonusType)row.n_BONUS_TYPE, StageBonus.Change((BonusType)row.n_BONUS_TYPE, row.n_BONUS_RATE), TableTexts.IsNone(row.s_END_TIME) ? 0 : Tables.ServerDateToUTC(row.s_END_TIME), row));
        foreach (ServiceInfo bought in Net.dicService.Values)
            if (bought.netServiceInfo is { } own && own.ExpireTime >= now && Data.SERVICE_TABLE_DICT.TryGetValue(own.ServiceID, out SERVICE_TABLE? row) && StageBonus.Means(row, stage))
                found.Add(new((BonusType)row.n_TYPE_3, StageBonus.Change((BonusType)row.n_TYPE_3, row.n_TYPE_4), own.ExpireTime, null));
        foreach (PowerPillarInfoData fire in PowerTowerSystem.Instance.Burning.Where(fire => fire.OreInfo!.AffectedStageType.Contains(stage.n_TYPE)))
            foreach (SKILL_TABLE skill in fire.OreInfo!.SkillAttrDataList)
                if (StageBonus.OfOre(skill) is not BonusType.BONUS_NONE and var more) found.Add(new(more, (int)skill.f_EFFECT_Y, TemUtility.DateToUnixTime(fire.ExpireTime), null));
        return found;
    }

    /// <summary>Whether it is for this hero or weapon alone.</summary>
    public bool Favours(SpType kind, int id) => eventTable is { } row && row.n_SP_TYPE == (int)kind && row.n_SP_ID == id;

    /// <summary>Whether everybody has it.</summary>
    public bool IsForAll => eventTable is not { n_SP_TYPE: > 0 };

    /// <summary>What a stage pays, with what everybody has more of there.</summary>
    public static int Raised(int amount, BonusType type, IEnumerable<InfoLabel> labels) => (int)((long)amount * (100 + labels.Where(label => label.IsForAll && label.bonusType == type).Sum(label => label.sValue)) / 100);

    /// <summary>Marks a hero's or weapon's icon with what they have more of.</summary>
    public static void Mark(CommonIconBase icon, IEnumerable<InfoLabel> labels, SpType kind, int id)
    {
        icon.SetBonusInfoEnabled(false);
        InfoLabel[] own = [.. labels.Where(label => label.Favours(kind, id))];
        foreach (InfoLabel label in own) icon.AddBonusInfo((int)label.bonusType, label.sValue);
        if (own.Length > 0) icon.SetBonusInfoEnabled(true);
    }
}

/// <summary>Lists the bonuses that everybody has in a stage, and how long they last.</summary>
public sealed class BonusInfoSub : CommonSubMenu
{
    [Bound] private BonusInfoRow m_sample = null!;
    [Bound] private RectTransform rows = null!;

    /// <summary>Readies the list, which a tap on the strip of bonuses will open.</summary>
    public List<InfoLabel> SetupInfo(int stageID)
    {
        SceneObject.IsOn = false;
        for (int i = rows.ChildCount - 1; i >= 0; i--) RemoveNow(rows.Child(i).SceneObject);
        List<InfoLabel> labels = InfoLabel.Of(stageID).FindAll(label => label.IsForAll);
        foreach (InfoLabel label in labels)
        {
            SceneObject row = m_sample.SceneObject.Copy(rows);
            row.IsOn = true;
            row.Get<BonusInfoRow>()!.Setup(label);
        }
        return labels;
    }
}

/// <summary>A bonus with its size and its end.</summary>
public sealed class BonusInfoRow : Component
{
    [Bound] private Text m_bonusTitle = null!, m_bonusTimeLimit = null!, textValue = null!;

    public void Setup(InfoLabel label)
    {
        m_bonusTitle.Value = Tables.dicBonusIcon.TryGetValue(label.bonusType, out VarnoTableHelper.BonusInfoDef? def) ? Texts.GetStr(def.m_localization) : "";
        textValue.Value = BonusInfoTag.Signed((int)label.bonusType, label.sValue);
        m_bonusTimeLimit.Value = label.remainTime == 0 ? "" : VarnoGameUtility.GetRemainTimeText(label.remainTime);
    }
}
