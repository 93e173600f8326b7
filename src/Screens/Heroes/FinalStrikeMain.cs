using Varno.Game.Heroes;
using Varno.Game.Home;
using Varno.Screens.Rewards;

namespace Varno.Screens.Heroes;

/// <summary>All Moonstrikes in tiers that open one after the other; at the right the chosen one, which is learned, raised and taken along here.</summary>
public sealed class FinalStrikeMain : VarnoUIBase
{
    /// <summary>Seconds until the next tier is heard, after what has opened it.</summary>
    private const float TierSound = 0.5f;

    [Bound] private SceneObject tierRef = null!, tiers = null!;
    [Bound] private SkillButton chosenSkill = null!;
    [Bound] private StatusRows values = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private StarPanel stars = null!;
    [Bound] private RankNameStars badge = null!;
    [Bound] private SceneObject aboutPage = null!, starDot = null!;
    [Bound] private Text textTotal = null!, textCondition = null!, textButton = null!;
    /// <summary>What all of them together add to attack, health and defence.</summary>
    [Bound] private Text[] totals = [];
    [Bound] private Button goBtn = null!, firstBtn = null!, secondBtn = null!;

    private readonly List<FinalStrikeTier> _tiers = [];
    private int _chosen;

    private static NetPlayerInfo Own => Net.playerInfo.netPlayerInfo!;
    private static int TotalLevel => Net.dicFinalStrike.Values.Sum(strike => strike.netFinalStrikeInfo?.Level ?? 0);
    private NetFinalStrikeInfo? Record => Net.dicFinalStrike.GetValueOrDefault(_chosen)?.netFinalStrikeInfo;

    public override void Setup()
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        foreach (IGrouping<int, FS_TABLE> tier in Data.FS_TABLE_DICT.Values.Where(row => row.n_LV == 1).GroupBy(row => row.n_DEPTH).OrderBy(tier => tier.Key))
        {
            SceneObject copy = tierRef.Copy(tiers.Transform);
            copy.IsOn = true;
            _tiers.Add(copy.Get<FinalStrikeTier>()!);
            _tiers[^1].Setup([.. tier], Choose);
            if (_chosen == 0) _chosen = tier.First().n_FS_ID;
        }
        OnTab(0);
        Refresh();
    }

    protected override void OnEnabled() => RefreshWhenItemsChange();
    protected override void OnReturned() => Refresh();

    /// <summary>The skill that a strike has at its stars.</summary>
    internal static int SkillOf(FS_TABLE row, int star) => star switch
    {
        1 => row.n_SKILL_1, 2 => row.n_SKILL_2, 3 => row.n_SKILL_3, 4 => row.n_SKILL_4, 5 => row.n_SKILL_5, _ => row.n_SKILL_0,
    };

    public void OnTab(int page)
    {
        if (_chosen == 0) return;
        (aboutPage.IsOn, stars.SceneObject.IsOn) = (page == 0, page == 1);
    }

    private void Choose(int id)
    {
        _chosen = id;
        Refresh();
    }

    private void Refresh()
    {
        if (!Exists(this)) return;
        int total = TotalLevel;
        textTotal.Value = Texts.GetStr("MOON_TOTAL", total);
        foreach (FinalStrikeTier tier in _tiers) tier.Refresh(_chosen, total);
        WeaponStatus all = StatusHelper.Instance.GetAllFSStatus();
        foreach ((Text text, int value) in totals.Zip([all.nATK, all.nHP, all.nDEF])) text.Value = $"+{value.Grouped()}";
        starDot.IsOn = HintHelper.Instance.IsFinalStrikeCanStarUp(_chosen);
        NetFinalStrikeInfo? record = Record;
        int level = record?.Level ?? 1, star = record?.Star ?? 0;
        if (Tables.GetFinalStrikeTable(_chosen, level) is not { } row) return;
        FS_TABLE? next = record is null ? null : Tables.GetFinalStrikeTable(_chosen, level + 1);
        int top = Data.FS_TABLE_DICT.Values.Where(each => each.n_FS_ID == _chosen).Max(each => each.n_LV);
        WeaponStatus now = Status(level, star);
        badge.Setup(row.n_RARITY, Data.SKILL_TABLE_DICT.TryGetValue(SkillOf(row, star), out SKILL_TABLE? skill) ? SkillTexts.Name(skill) : "", star);
        chosenSkill.Setup(SkillOf(row, star), level, SkillButton.StatusType.DEFAULT, Texts.GetStr("HOME_LEVEL", $"{level}/{top}"));
        values.Show(now, next is null ? now : Status(level + 1, star));
        textButton.Key = record is null ? "SKILL_LEARN" : "SKILL_LEVEL_UP";
        textCondition.Value = record is null && total < row.n_UNLOCK_LV ? Texts.GetStr("MOON_WANTS_TOTAL", row.n_UNLOCK_LV) : record is not null && next is null ? Texts.GetStr("SKILL_AT_TOP") : "";
        bool pays = record is null ? cost.Show(row.n_UNLOCK_COUNT == 0 ? [] : [(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]) : cost.Show([(VarnoConst.ITEMID_FS_POWERUP, row.n_MATERIAL)], row.n_MONEY);
        cost.SceneObject.IsOn = record is null || next is not null;
        goBtn.Interactable = pays && (record is null ? total >= row.n_UNLOCK_LV : next is not null);
        (firstBtn.Interactable, secondBtn.Interactable) = (record is not null && Own.MainWeaponFSID != _chosen, record is not null && Own.SubWeaponFSID != _chosen);
        STAR_TABLE? nextStar = Tables.GetStarTable(StarTableType.FinalStrike, _chosen, star);
        int better = nextStar is { n_MATERIAL: not 0 } ? SkillOf(row, star + 1) : SkillOf(row, star);
        stars.Show(star, nextStar, now, nextStar is { n_MATERIAL: not 0 } ? Status(level, star + 1) : now, better == SkillOf(row, star) ? 0 : better, record is not null,
            () => Net.Send(new FSUpgradeStarReq { FinalStrikeID = _chosen, UpgradeId = nextStar!.n_ID }, _ => Improved(Improvement.Star)), level);

        WeaponStatus Status(int atLevel, int atStar)
        {
            WeaponStatus worth = StatusHelper.Instance.GetFinalStrikeStatusX(new() { netFinalStrikeInfo = new() { FinalStrikeID = _chosen, Level = (sbyte)atLevel, Star = (sbyte)atStar } });
            worth.nBattlePower = ItemStats.Power(worth.nHP, worth.nATK, worth.nDEF);
            return worth;
        }
    }

    private Transform Place => _tiers.Select(tier => tier.PlaceOf(_chosen)).First(place => place is not null)!;

    /// <summary>Whoever strikes once more when he can't pay any longer, or has just given it to a weapon, doesn't give it to the other one, which lies beside that.</summary>
    private void LeadToChosen() => LedTo = Place.SceneObject.GetBelow<Selectable>();

    private void Improved(Improvement kind)
    {
        if (!Exists(this)) return;
        int open = _tiers.Count(tier => tier.IsOpen);
        Refresh();
        this.Celebrate(kind == Improvement.Star ? badge.GetStarPosition(Record!.Star - 1) : Place.Position, kind);
        LeadToChosen();
        if (_tiers.Count(tier => tier.IsOpen) > open) Tweens.Call(this, TierSound, () => PlayUISE(SystemSE.UNLOCK));
    }

    public void OnGo()
    {
        int row = Tables.GetFinalStrikeTable(_chosen, Record?.Level ?? 1)!.n_ID;
        if (Record is null) Net.Send(new FSUnlockReq { TableDataID = row }, _ => Learned());
        else Net.Send(new FSLevelUpReq { TableDataID = row }, _ => Improved(Improvement.Icon));
    }

    /// <summary>Whoever takes none along yet would look for it in vain in the next stage.</summary>
    private void Learned()
    {
        Improved(Improvement.Icon);
        if (Own is { MainWeaponFSID: 0, SubWeaponFSID: 0 }) Take(WeaponWieldType.MainWeapon);
    }

    public void OnClickEquipPrimary() => Take(WeaponWieldType.MainWeapon);
    public void OnClickEquipSecondary() => Take(WeaponWieldType.SubWeapon);
    private void Take(WeaponWieldType place) => Net.Send(new FSSetupReq { FinalStrikeID = _chosen, WieldPart = (sbyte)place }, _ =>
    {
        if (!Exists(this)) return;
        Refresh();
        LeadToChosen();
    });
}

/// <summary>The Moonstrikes that open together.</summary>
public sealed class FinalStrikeTier : Component
{
    [Bound] private Text m_levelNum = null!;
    [Bound] private Image crack = null!;
    [Bound] private SceneObject closed = null!;
    [Bound] private SkillButton[] strikes = [];
    [Bound] private StarClearComponent[] lit = [];
    /// <summary>Where they stand, and the marks of the two that are taken along.</summary>
    [Bound] private SceneObject[] places = [], firsts = [], seconds = [];

    private FS_TABLE[] _rows = [];
    private CallbackIdx? _clicked;

    public void Setup(FS_TABLE[] rows, CallbackIdx clicked) => (_rows, _clicked) = (rows, clicked);

    /// <summary>Whether the player has levels enough for them.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Where one of them stands; null when it belongs to another tier.</summary>
    public Transform? PlaceOf(int id) => Array.FindIndex(_rows, row => row.n_FS_ID == id) is >= 0 and var i ? strikes[i].Transform : null;

    public void Refresh(int chosen, int total)
    {
        int wanted = _rows[0].n_UNLOCK_LV;
        IsOpen = total >= wanted;
        (closed.IsOn, m_levelNum.Value) = (!IsOpen, $"{total}/{wanted}");
        crack.Show(wanted > 0);
        crack.Color = IsOpen ? Color.White : Theme.Color("dust");
        NetPlayerInfo own = Net.playerInfo.netPlayerInfo!;
        for (int i = 0; i < strikes.Length; i++)
        {
            places[i].IsOn = i < _rows.Length;
            if (i >= _rows.Length) continue;
            int id = _rows[i].n_FS_ID;
            NetFinalStrikeInfo? strike = Net.dicFinalStrike.GetValueOrDefault(id)?.netFinalStrikeInfo;
            strikes[i].Setup(FinalStrikeMain.SkillOf(_rows[i], strike?.Star ?? 0), 1, strike is null ? SkillButton.StatusType.LOCKED
                : id == own.MainWeaponFSID || id == own.SubWeaponFSID ? SkillButton.StatusType.EQUIPPED : SkillButton.StatusType.UNLOCKED, strike is null ? "" : $"{strike.Level}", id, _clicked);
            lit[i].SetActiveStar(strike?.Star ?? 0);
            (firsts[i].IsOn, seconds[i].IsOn) = (id == own.MainWeaponFSID, id == own.SubWeaponFSID);
            strikes[i].SetSelected(id == chosen);
            strikes[i].EnableRedDot(HintHelper.Instance.IsFinalStrikeCanUnLock(id) || HintHelper.Instance.IsFinalStrikeCanStarUp(id));
        }
    }
}
