namespace Varno.Screens.Events;

/// <summary>A fight of an event, as its lists show it.</summary>
internal sealed record FoughtBattle(RBCharacterInfo? Hero, RBWeaponInfo? Main, RBWeaponInfo? Sub, int Score, int Time);

/// <summary>The player's fights, a row each.</summary>
public sealed class EventRecords : Component
{
    [Bound] private LoopScroll list = null!;
    [Bound] private EventRecordCell BattleRecordGroup = null!;
    [Bound] private SceneObject emptyNote = null!;

    internal List<FoughtBattle> Battles { get; private set; } = [];

    internal void Show(IEnumerable<FoughtBattle> battles)
    {
        Battles = [.. battles];
        emptyNote.IsOn = Battles.Count == 0;
        list.Fill(BattleRecordGroup.SceneObject, Battles.Count);
    }

    internal static void ShowHero(CommonIconBase icon, RBCharacterInfo? hero)
    {
        icon.SceneObject.IsOn = hero is not null;
        if (hero is null) return;
        icon.SetPlayerCharacterInfo(new() { CharacterID = hero.CharacterID, Star = hero.Star, Skin = hero.Skin, State = 1 });
        icon.SetOtherInfoRB(hero, isPlaying: false);
        icon.EnableLevel(false, 0);
    }

    internal static void ShowWeapon(CommonIconBase icon, RBWeaponInfo? weapon, CommonIconBase.WeaponEquipType hand)
    {
        icon.SceneObject.IsOn = weapon is not null;
        if (weapon is null) return;
        icon.Setup(0, AssetBundleScriptableObject.Instance.m_iconWeapon, Tables.GetWeaponTable(weapon.WeaponID)?.s_ICON ?? "");
        icon.SetOtherInfoRB(weapon, hand);
    }
}

/// <summary>Who fought with what, when, and what it was worth.</summary>
public sealed class EventRecordCell : ScrollIndexCallback
{
    [Bound] private CommonIconBase playericonroot = null!, mainweaponroot = null!, subweaponroot = null!;
    [Bound] private Text RecordTimeText = null!, RecordScoreText = null!;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<EventRecords>()?.Battles.ElementAtOrDefault(idx) is not { } battle) return;
        EventRecords.ShowHero(playericonroot, battle.Hero);
        EventRecords.ShowWeapon(mainweaponroot, battle.Main, CommonIconBase.WeaponEquipType.Main);
        EventRecords.ShowWeapon(subweaponroot, battle.Sub, CommonIconBase.WeaponEquipType.Sub);
        RecordTimeText.Value = DateTimeHelper.FromEpochLocalTime(battle.Time).ToFullDateString();
        RecordScoreText.Value = battle.Score.Grouped();
    }
}

/// <summary>The player's fights on the Walking Hill.</summary>
public sealed class WorldBossRecordUI : VarnoUIBase
{
    public static readonly ScreenId<WorldBossRecordUI> Id = new("UI_WorldBossRecord");

    [Bound] private Text TitleScoreText = null!;
    [Bound] private EventRecords records = null!;

    public void Setup(List<NetRBBattleRecord> RBBattleRecordList, int nTotalScore)
    {
        TitleScoreText.Value = nTotalScore.Grouped();
        records.Show(RBBattleRecordList.Select(r => new FoughtBattle(r.UseCharacter, r.UseMainWeapon, r.UseSubWeapon, r.Score, r.BattleTime)));
    }
}

/// <summary>The fights that count on the Three Fronts, a tab for each front.</summary>
public sealed class TotalWarRecordUI : VarnoUIBase
{
    public static readonly ScreenId<TotalWarRecordUI> Id = new("UI_TotalWarRecord");

    [Bound] private Text TitleScoreText = null!;
    [Bound] private EventRecords records = null!;

    private List<NetTWStageRecord> listCopyRecords = [];
    private int _front;

    /// <summary>The player stays where he is when they change.</summary>
    public void Setup(List<NetTWStageRecord> listRecords)
    {
        listCopyRecords = listRecords;
        OnTab(_front);
    }

    public void OnTab(int front)
    {
        _front = front;
        NetTWStageRecord? shown = listCopyRecords.Find(r => r.StageType == (int)StageType.TWSuppress + front);
        TitleScoreText.Value = (shown?.StageScore ?? 0).Grouped();
        records.Show((shown?.TWBattleRecords ?? []).Take(VarnoConst.TOTALWAR_LIST_MAX).Select(r => new FoughtBattle(r.UseCharacter, r.UseMainWeapon, null, r.Score, r.BattleTime)));
    }
}
