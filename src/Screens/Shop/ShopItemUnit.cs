using Varno.Game.Shop;

namespace Varno.Screens.Shop;

/// <summary>Something on a shelf: what it is, what it costs, and how many are left.</summary>
public sealed class ShopItemUnit : ScrollIndexCallback
{
    private const int Service = 6, Useful = 1, New = 2, Several = 3;

    [Bound] private CommonIconBase icon = null!;
    [Bound] private Text textName = null!, textPrice = null!, textOld = null!, textLeft = null!, textTag = null!, textSold = null!;
    [Bound] private Image coin = null!, service = null!;
    [Bound] private SceneObject soldOut = null!, tag = null!, strike = null!;
    [Bound] private Countdown timeLeft = null!;
    [Bound] private Button buyBtn = null!;

    private SHOP_TABLE? _row;

    public override void ScrollCellIndex(int idx)
    {
        if (SceneObject.GetAbove<ShopTopUI>() is not { } shop || shop.Shown.ElementAtOrDefault(idx) is not { } row) return;
        _row = row;
        bool isService = row.n_PRODUCT_TYPE == Service;
        bool hasPicture = !Tables.IsNullOrEmpty(row.s_ICON);
        service.Show(hasPicture);
        if (hasPicture) LoadItem(service, row.s_ICON);
        if (isService || hasPicture) icon.Clear();
        else CommonUIHelper.SetCommonIcon(icon, row.n_PRODUCT_ID, Math.Max(1, row.n_PRODUCT_MOUNT));
        textName.Value = Name(row);
        int left = row.n_LIMIT == 0 ? int.MaxValue : row.n_LIMIT - ShopTopUI.Bought(row);
        // What is sold out has no price: its cover lies there.
        textPrice.Value = left > 0 ? row.n_COIN_MOUNT.Grouped() : "";
        textOld.Value = left > 0 && row.n_DISCOUNT > 0 ? row.n_DISCOUNT.Grouped() : "";
        strike.IsOn = textOld.Value.Length > 0;
        ShowCoin(coin, row.n_COIN_ID);
        textLeft.Value = row.n_LIMIT == 0 ? "" : Texts.GetStr($"RESET_TYPE_{row.n_RESET_RULE}", Math.Max(0, left), row.n_LIMIT);
        tag.IsOn = left > 0 && row.n_TAG is Useful or New or Several;
        if (row.n_TAG == Several) textTag.Value = $"×{row.n_PRODUCT_MOUNT.Grouped()}";
        else textTag.Key = row.n_TAG == New ? "SHOP_TAG_NEW" : "SHOP_TAG_RECOMMEND";
        bool ends = left > 0 && !Tables.IsNullOrEmpty(row.s_END_TIME);
        timeLeft.SceneObject.IsOn = ends;
        if (ends) timeLeft.Begin(Tables.ServerDateToUTC(row.s_END_TIME), () => shop.CallLater(nameof(ShopTopUI.Refresh), 0));
        else timeLeft.Stop();
        // A service that runs says for how long, and what it brings can still be looked up.
        string runs = Running(row);
        (soldOut.IsOn, buyBtn.Interactable) = (left <= 0, left > 0 || runs.Length > 0);
        textSold.Value = runs.Length > 0 ? runs : Texts.GetStr("SHOP_SOLDOUT");
        if (left <= 0 && (runs.Length > 0 || row.n_RESET_RULE == (int)ResetRule.NoReset)) textLeft.Value = "";                 // the cover says it all
        else if (runs.Length > 0) textLeft.Value = runs;
    }

    /// <summary>How long a service still runs; empty for anything else.</summary>
    internal static string Running(SHOP_TABLE row) => row.n_PRODUCT_TYPE == Service && ServiceHelper.Instance.GetServiceRemainTime(row.n_PRODUCT_ID, out string runs) ? runs : "";

    internal static string Name(SHOP_TABLE row) => !Tables.IsNullOrEmpty(row.w_PRODUCT_NAME) ? Texts.GetStr(row.w_PRODUCT_NAME) : Tables.GetItemName(row.n_PRODUCT_ID);

    /// <summary>What isn't an item has a picture of its own.</summary>
    internal static void ShowService(Image image, SHOP_TABLE row)
    {
        image.Show(row.n_PRODUCT_TYPE == Service);
        if (image.SceneObject.IsOn) LoadItem(image, row.s_ICON);
    }

    internal static void ShowCoin(Image image, int item)
    {
        if (Tables.GetItem(item, out ITEM_TABLE? row)) LoadItem(image, row.s_ICON);
    }

    private static void LoadItem(Image image, string picture) => image.Load(AssetBundleScriptableObject.Instance.GetIconItem(picture), picture, Color.White);

    public void OnClickBuy()
    {
        if (_row is { } row) UI.Open(ShopBuyUI.Id, window => window.Setup(row));
    }
}
