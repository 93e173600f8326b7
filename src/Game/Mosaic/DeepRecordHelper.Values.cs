using System.Globalization;
using Varno.Game.Heroes;

namespace Varno.Game.Mosaic;

/// <summary>What crews are worth on the Mosaic, and what its tiles say.</summary>
public sealed partial class DeepRecordHelper
{
    private const string Signed = "+#;-#;0";

    /// <summary>What a hero is worth there: BATTLE, EXPLORE, ACTION, or the TOTAL of the three; 0 for any other order.</summary>
    public static int GetCharacterRecordVal(CharacterHelper.SortType sortType, CharacterInfo characterInfo) =>
        characterInfo.netInfo is { } own && Tables.GetCharacterTable(own.CharacterID) is { } row
            ? Sum(sortType, kind => Mosaics.Worth(row, own.Star, kind, VarnoConst.Of)) : 0;

    public static int GetWeaponRecordVal(CharacterHelper.SortType sortType, WeaponInfo weaponInfo) =>
        weaponInfo.netInfo is { } own && Tables.GetWeaponTable(own.WeaponID) is { } row
            ? Sum(sortType, kind => Mosaics.Worth(row, own.Star, kind, VarnoConst.Of)) : 0;

    private static int Sum(CharacterHelper.SortType sortType, Func<RecordGridAbilityType, int> worth) =>
        sortType == CharacterHelper.SortType.TOTAL ? Enum.GetValues<RecordGridAbilityType>().Sum(worth) : worth(KindOf(sortType));

    private static RecordGridAbilityType KindOf(CharacterHelper.SortType sortType) => sortType switch
    {
        CharacterHelper.SortType.BATTLE => RecordGridAbilityType.Battle,
        CharacterHelper.SortType.EXPLORE => RecordGridAbilityType.Explore,
        CharacterHelper.SortType.ACTION => RecordGridAbilityType.Action,
        _ => 0,
    };

    /// <summary>The order that the player chose last for a crew.</summary>
    public static CharacterHelper.SortType GetLastSortType() => (CharacterHelper.SortType)Save.LastRecordSortType;
    public static void SetLastSortType(CharacterHelper.SortType p_sortType) => Save.LastRecordSortType = (int)p_sortType;

    /// <summary>The crew's value that a tile compares with its own.</summary>
    public static int GetTeamVal(RECORDGRID_TABLE? recordGridTable) =>
        recordGridTable is not null && Instance.PlayerInfo is { } crew ? Mosaics.Tested(recordGridTable, crew.BattlePoint, crew.ExplorePoint) : 0;

    /// <summary>How likely the crew wins.</summary>
    public static string SuccessRate(int SuggestVal, int NowVal, int extra) =>
        Texts.GetStr("RECORD_SCREEN_SUCCESS", Mosaics.Chance(SuggestVal, NowVal, extra, VarnoConst.Of));

    public static string GetCellNameByLatticeType(RecordGridLatticeType recordGridLatticeType) => recordGridLatticeType switch
    {
        RecordGridLatticeType.Battle => Texts.GetStr("RECORD_BATTLE_LATTICE"),
        RecordGridLatticeType.Explore => Texts.GetStr("RECORD_EXPLORE_LATTICE"),
        RecordGridLatticeType.Ability => Texts.GetStr("RECORD_ABILITY_LATTICE"),
        RecordGridLatticeType.Random => Texts.GetStr("RECORD_RANDOM_LATTICE"),
        RecordGridLatticeType.Hold => Texts.GetStr("RECORD_BOSS_LATTICE"),
        _ => "",
    };

    /// <summary>What a practice tile gives.</summary>
    public static string GetAbilityTip(RECORDGRID_TABLE table) => (RecordGridAbilityType)table.n_VALUE_X switch
    {
        RecordGridAbilityType.Battle => Texts.GetStr("RECORD_SCREEN_BATTLE") + WithSign(table.n_VALUE_Z),
        RecordGridAbilityType.Explore => Texts.GetStr("RECORD_SCREEN_EXPLORE") + WithSign(table.n_VALUE_Z),
        RecordGridAbilityType.Action => Texts.GetStr("RECORD_SCREEN_ACTION") + WithSign(table.n_VALUE_Z),
        _ => "",
    };

    /// <summary>What a surprise did.</summary>
    public static string GetRandomLatticeMsg(int id)
    {
        if (!Data.RANDOMLATTICE_TABLE_DICT.TryGetValue(id, out RANDOMLATTICE_TABLE? row)) return "";
        string text = VarnoGameUtility.GetL10nValue(VarnoTextDataManager.Instance.RECORDTIP_TABLE_DICT, row.s_RANDOM_TIP);
        return row.n_TYPE switch
        {
            1 or 2 => string.Format(CultureInfo.InvariantCulture, text, row.n_VALUE_X),
            3 => text,
            5 => string.Format(CultureInfo.InvariantCulture, text, row.n_VALUE_X, WithSign(row.n_VALUE_Y)),
            4 or >= 6 and <= 10 => string.Format(CultureInfo.InvariantCulture, text, WithSign(row.n_VALUE_X), WithSign(row.n_VALUE_Y)),
            _ => "",
        };
    }

    private static string WithSign(int value) => value.ToString(Signed, CultureInfo.InvariantCulture);
}
