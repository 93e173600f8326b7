using Varno.Game.Heroes;
using Varno.Game.Mosaic;

namespace Varno.Screens.Heroes;

/// <summary>Who a hero is and what they can do; here they join the crew and take the lead.</summary>
public sealed class CharacterInfoBasic : ShowcasePage<CharacterInfoUI>
{
    private const int TrendDigits = 5;
    private static readonly CharacterHelper.SortType[] Records = [CharacterHelper.SortType.BATTLE, CharacterHelper.SortType.EXPLORE, CharacterHelper.SortType.ACTION];

    [Bound] private Text textType = null!, textTip = null!, textDeploy = null!;
    [Bound] private AttGraphRender chart = null!;
    [Bound] private SkillButton[] skills = [], changes = [];
    [Bound] private Text[] recordTexts = [];
    [Bound] private Gauge[] records = [];
    [Bound] private Button btnDeploy = null!, btnUnlock = null!;
    [Bound] private SceneObject unlockGroup = null!;
    [Bound] private CostRow cost = null!;

    /// <summary>Whose chart is drawn already.</summary>
    private int _drawn;

    protected override void OnEnabled() => _drawn = 0;

    public override void Refresh()
    {
        CHARACTER_TABLE row = Screen.Row;
        CharacterInfo? own = Screen.Own;
        Dictionary<string, LOCALIZATION_TABLE> words = VarnoTextDataManager.Instance.CHARATEXT_TABLE_DICT;
        (textType.Value, textTip.Value) = (VarnoGameUtility.GetL10nValue(words, row.w_TYPETIP), VarnoGameUtility.GetL10nValue(words, row.w_TIP));
        textType.SceneObject.IsOn = !Letters(textTip.Value).Contains(Letters(textType.Value), StringComparison.OrdinalIgnoreCase);
        if (_drawn != row.n_ID) chart.Grow([.. $"{row.n_TREND:00000}".Take(TrendDigits).Select(digit => (float)(digit - '0'))]);
        _drawn = row.n_ID;
        for (int slot = 1; slot <= skills.Length; slot++)
        {
            int level = own?.netSkillDic.GetValueOrDefault((CharacterSkillSlot)slot)?.Level ?? 1;
            skills[slot - 1].Setup(HeroSkills.Active(row, slot), level, SkillButton.StatusType.DEFAULT, own is null ? "" : Texts.GetStr("HOME_LEVEL", level));
            for (int change = 1; change <= HeroSkills.Changes; change++)
            {
                (int skill, int star) = HeroSkills.Change(row, slot, change);
                SkillButton icon = changes[(slot - 1) * HeroSkills.Changes + change - 1];
                icon.Setup(skill, level, Screen.Star < star ? SkillButton.StatusType.LOCKED : SkillButton.StatusType.DEFAULT, clicked: icon.Explain);
            }
        }
        int[] most = [VarnoConst.RECORD_BATTLE_MAX, VarnoConst.RECORD_EXPLORE_MAX, VarnoConst.RECORD_ACTION_MAX];
        for (int i = 0; i < records.Length; i++)
        {
            int value = DeepRecordHelper.GetCharacterRecordVal(Records[i], own ?? new() { netInfo = new() { CharacterID = row.n_ID } });
            recordTexts[i].Value = value.Grouped();
            records[i].Amount = most[i] == 0 ? 0 : Math.Min(1, (float)value / most[i]);
        }
        bool leads = Net.playerInfo.netPlayerInfo?.StandbyChara == row.n_ID;
        unlockGroup.IsOn = own is null;
        (btnDeploy.SceneObject.IsOn, btnDeploy.Interactable) = (own is not null, !leads);
        textDeploy.Key = leads ? "HERO_LEADS" : "HERO_LEAD";
        if (own is null) btnUnlock.Interactable = cost.Show([(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]);
    }

    /// <summary>Many heroes say in their text what would stand above it. Only the stops differ, and it is read once.</summary>
    private static string Letters(string text) => string.Concat(text.Where(char.IsLetter));

    public void OnClickUnlockBtn() => Net.Send(new CharacterUnlockReq { CharacterId = Screen.Shown }, _ =>
    {
        CharacterHelper.Instance.SortCharacterList();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        Screen.Joined();
    });

    public void OnClickDeployBtn() => VarnoGameManager.Instance.CharacterStandby(Screen.Shown, Screen.Refresh);
}
