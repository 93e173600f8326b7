using Varno.Game.Weapons;

namespace Varno.Screens.Gear;

/// <summary>Makes gear out of sheets: first its level, then the kind of sheet, then the part of the body.</summary>
public sealed class ItemBoxEquipCompose : GearPageUI
{
    public static readonly ScreenId Id = new("UI_ItemBoxEquipCompose");

    private const int Hello = 28;

    [TemplateField] public int m_normalUnlockID = 440001, m_advanceUnlockID = 440002;
    [Bound] private LevelList levels = null!;
    [Bound] private Toggle m_normalEquipTab = null!, m_advancedEquipTab = null!;
    [Bound] private SceneObject details = null!, emptyNote = null!;
    [Bound] private Text m_equipmentName = null!;
    [Bound] private PanelUpgradeInfoHelper[] ranges = [];
    [Bound] private SuitRows suit = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button m_composeBtn = null!;

    private ILookup<int, EQUIP_TABLE> _byLevel = null!;
    private int _level, _sheet;
    private EQUIP_TABLE? _chosen;

    private IEnumerable<EQUIP_TABLE> Offered => _byLevel[_level].Where(row => row.n_UNLOCK_ID == _sheet);

    protected override string Speaker => AudioManager.NAVI_MENU;

    public override void Setup()
    {
        _byLevel = Data.EQUIP_TABLE_DICT.Values.Where(row => row.n_UNLOCK_ID != 0 && row.n_LV <= Player.GetLV()).ToLookup(row => row.n_LV);
        int[] all = [.. _byLevel.Select(level => level.Key).OrderDescending()];
        (emptyNote.IsOn, details.IsOn) = (all.Length == 0, all.Length > 0);
        if (all.Length > 0) ChooseLevel(all[0]);
        levels.Show(all, level => level == _level, ChooseLevel);
        if (all.Length > 0) PlayLine(Hello);
        Begin();
    }

    protected override void Show()
    {
        if (_chosen is { } row) Choose(row);
    }

    private void ChooseLevel(int level)
    {
        _level = level;
        bool hasNormal = Has(m_normalUnlockID), hasAdvanced = Has(m_advanceUnlockID);
        m_normalEquipTab.SceneObject.IsOn = m_advancedEquipTab.SceneObject.IsOn = hasNormal && hasAdvanced;
        ChooseSheet(hasNormal ? m_normalUnlockID : m_advanceUnlockID);

        bool Has(int sheet) => _byLevel[level].Any(row => row.n_UNLOCK_ID == sheet);
    }

    public void OnClickNormalRank(bool isOn) => ClickSheet(isOn, m_normalUnlockID);
    public void OnClickAdvanceRank(bool isOn) => ClickSheet(isOn, m_advanceUnlockID);

    private void ClickSheet(bool isOn, int sheet)
    {
        if (isOn && _byLevel is not null && sheet != _sheet) ChooseSheet(sheet);
    }

    private void ChooseSheet(int sheet)
    {
        _sheet = sheet;
        m_normalEquipTab.SetQuietly(sheet == m_normalUnlockID);
        m_advancedEquipTab.SetQuietly(sheet == m_advanceUnlockID);
        if ((Offered.FirstOrDefault(row => row.n_PARTS == (int)EquipPartType.Head) ?? Offered.FirstOrDefault()) is { } first) Choose(first);
    }

    private void Choose(EQUIP_TABLE row)
    {
        _chosen = row;
        equipRoot.Show(ShowOffer, (EquipPartType)row.n_PARTS);
        m_equipmentName.Value = GearIcons.Name(row);
        NetEquipmentInfo? worn = EquipHelper.Instance.GetDicEquipmentIsEquip().GetValueOrDefault((EquipPartType)row.n_PARTS);
        Range(0, "STATUS_DEFENCE", worn?.DefParam, row.n_DEF_MIN, row.n_DEF_MAX);
        Range(1, "STATUS_HEALTH", worn?.HpParam, row.n_HP_MIN, row.n_HP_MAX);
        Range(2, "STATUS_LUCK", worn?.LukParam, row.n_LUK_MIN, row.n_LUK_MAX);
        suit.Show(row);
        m_composeBtn.Interactable = cost.Show([(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]);

        void Range(int at, string key, int? now, int worst, int best)
        {
            if (now is { } value) ranges[at].Setup(Texts.GetStr(key), value.Grouped(), $"{worst}–{best}");
            else ranges[at].Setup(Texts.GetStr(key), $"{worst}–{best}");
        }
    }

    private void ShowOffer(EquipIcon icon, EquipPartType part)
    {
        icon.Clear();
        if (Offered.FirstOrDefault(row => row.n_PARTS == (int)part) is { } offer) GearIcons.Show(icon, offer, (int)part, _ => Choose(offer));
    }

    public void OnClickComposeBtn()
    {
        if (_chosen is not { } row || EquipHelper.Instance.ShowEquipmentLimitReachedDialog() || !Tables.GetItem(row.n_UNLOCK_ID, out ITEM_TABLE? sheet)) return;
        string detail = Texts.GetStr("EQUIP_MAKE_DETAIL", Tables.GetItemName(sheet.n_ID), GearIcons.Name(row));
        UI.Open(CommonUI.Urgent, box => box.SetupYesNO(Texts.GetStr("CONFIRM_EQUIP_MAKE"), detail, Texts.GetStr("GEAR_MAKE"), Texts.GetStr("COMMON_CANCEL"), () => Make(row), null));
    }

    private void Make(EQUIP_TABLE row) => Net.Send(new ComposeEquipmentReq { EquipItemID = row.n_ID }, answer =>
    {
        if (answer.EquipmentInfo is { } piece) UI.Open(EquipGetPopup.Id, popup => popup.Setup(piece));
        ShowAgain();
    });
}

/// <summary>A new piece, and what Tiri thinks of it.</summary>
public sealed class EquipGetPopup : VarnoUIBase
{
    public static readonly ScreenId<EquipGetPopup> Id = new("UI_EquipGetPopup");

    [Bound] private EquipIcon m_equipIcon = null!;
    [Bound] private Text m_equipmentName = null!, m_dialogText = null!;
    [Bound] private GearValueRow[] values = [];

    protected override string Speaker => AudioManager.NAVI_MENU;

    public void Setup(NetEquipmentInfo piece)
    {
        OpenSE = SystemSE.REWARD;
        if (!Tables.GetEquip(piece.EquipItemID, out EQUIP_TABLE? row)) return;
        GearIcons.Show(m_equipIcon, piece);
        m_equipmentName.Value = GearIcons.Name(row);
        GearValueRow.ShowAll(values, piece, row);
        (int voice, m_dialogText.Key) = GearGrades.Of(piece, row)[3] switch
        {
            3 => (16, "EQUIP_MAKE_NAVI_3"),
            2 => (18, "EQUIP_MAKE_NAVI_2"),
            1 => (20, "EQUIP_MAKE_NAVI_1"),
            _ => (22, "EQUIP_MAKE_NAVI_0"),
        };
        PlayLineSoon(voice);
    }
}
