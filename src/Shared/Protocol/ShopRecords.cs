/*
 * Holds a player's purchase record and the table row that describes a shop item.
 */
namespace Varno.Shared;

public class NetShopRecord : NetData
{
    public int ShopID;
    public int Count;
    public int LastShopTime;
}

/// <summary>
/// Follows the naming of NetGachaEventInfoEx: n_ fields are int or sbyte, s_ and w_ fields are
/// strings. Begin and end are therefore text, while LastShopTime above is an int.
/// </summary>
public class NetShopInfoEx : NetData
{
    public int n_ID;
    public int n_MAIN_TYPE;
    public int n_SUB_TYPE;
    public string w_SHEET_NAME = "";
    public int n_SORT;
    public int n_TAG;
    public string s_ICON = "";
    public int n_PLATFORM;
    public sbyte n_PRODUCT_TYPE;
    public int n_AUTO_OPEN;
    public int n_PRODUCT_ID;
    public int n_PRODUCT_MOUNT;
    public sbyte n_VIP;
    public int n_LIMIT;
    public sbyte n_RESET_RULE;
    public int n_PRE;
    public int n_COIN_ID;
    public int n_COIN_MOUNT;
    public int n_DISCOUNT;
    public int n_BONUS_COIN;
    public string s_BEGIN_TIME = "";
    public string s_END_TIME = "";
    public string w_PRODUCT_NAME = "";
    public string w_PRODUCT_TIP = "";
}
