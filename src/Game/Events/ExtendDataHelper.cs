namespace Varno.Game.Events;

/// <summary>The tables with the rows that the server added or replaced at the login. Each is put together at its first use.</summary>
public sealed partial class ExtendDataHelper : ManagedSingleton<ExtendDataHelper>
{
    /// <summary>Events and goods for other regions stay out.</summary>
    private const int Region = 1;

    private Dictionary<int, EVENT_TABLE>? dicCombinedEventData;
    private Dictionary<int, GACHALIST_TABLE>? dicCombinedGachaListData;
    private Dictionary<int, GACHA_TABLE>? dicCombinedGachaInfoData;
    private Dictionary<int, SHOP_TABLE>? dicCombinedShopInfoData;
    private Dictionary<int, ITEM_TABLE>? dicCombinedItemInfoData;
    private Dictionary<int, BANNER_TABLE>? dicCombinedBannerInfoData;

    public Dictionary<int, EVENT_TABLE> EVENT_TABLE_DICT => dicCombinedEventData ??=
        Merge(Net.dicEventEx.Values.Select(e => e.netEventExInfo), Data.EVENT_TABLE_DICT, row => (row.n_AREA_VERSION & Region) != 0);
    public Dictionary<int, GACHALIST_TABLE> GACHALIST_TABLE_DICT => dicCombinedGachaListData ??=
        Merge(Net.dicGachaEventEx.Values.Select(e => e.netGachaEventExInfo), Data.GACHALIST_TABLE_DICT);
    public Dictionary<int, GACHA_TABLE> GACHA_TABLE_DICT => dicCombinedGachaInfoData ??=
        Merge(Net.dicGachaEx.Values.Select(e => e.netGachaExInfo), Data.GACHA_TABLE_DICT);
    public Dictionary<int, SHOP_TABLE> SHOP_TABLE_DICT => dicCombinedShopInfoData ??=
        Merge(Net.dicShopEx.Values.Select(e => e.netShopExInfo), Data.SHOP_TABLE_DICT, row => (row.n_AREA_VERSION & Region) != 0);
    public Dictionary<int, ITEM_TABLE> ITEM_TABLE_DICT => dicCombinedItemInfoData ??=
        Merge(Net.dicItemEx.Values.Select(e => e.netItemExInfo), Data.ITEM_TABLE_DICT);
    public Dictionary<int, BANNER_TABLE> BANNER_TABLE_DICT => dicCombinedBannerInfoData ??=
        Merge(Net.dicBannerEx.Values.Select(e => e.netBannerExInfo), Data.BANNER_TABLE_DICT);

    public override void Initialize() => Reset();
    public override void Dispose() => Reset();

    /// <summary>The next login may bring other rows.</summary>
    public override void Reset()
    {
        dicCombinedEventData = null;
        dicCombinedGachaListData = null;
        dicCombinedGachaInfoData = null;
        dicCombinedShopInfoData = null;
        dicCombinedItemInfoData = null;
        dicCombinedBannerInfoData = null;
    }

    /// <summary>The server's rows first; one of them replaces the table's row of the same id as a whole.</summary>
    private static Dictionary<int, TRow> Merge<TRow>(IEnumerable<NetData?> added, Dictionary<int, TRow> table, Func<TRow, bool>? isOurs = null)
        where TRow : TemTableBase, new()
    {
        var merged = new Dictionary<int, TRow>(table.Count);
        foreach (NetData? record in added)
        {
            if (record is null) continue;
            var row = new TRow();
            ConvertNetDataToExcelDataFormat(record, row);
            merged[(int)typeof(TRow).GetProperty("n_ID")!.GetValue(row)!] = row;
        }
        foreach ((int id, TRow row) in table)
            if (isOurs is null || isOurs(row)) merged.TryAdd(id, row);
        return merged;
    }

    /// <summary>Copies every field to the property of the same name.</summary>
    public static void ConvertNetDataToExcelDataFormat(object src, object tar)
    {
        foreach (System.Reflection.FieldInfo field in src.GetType().GetFields())
            if (tar.GetType().GetProperty(field.Name) is { } column)
                column.SetValue(tar, Convert.ChangeType(field.GetValue(src), column.PropertyType, System.Globalization.CultureInfo.InvariantCulture));
    }
}
