/*
 * Records of items: a stack by ID, an amount to consume, and a wide row that describes an item.
 * The row's texts start empty and not null, and LoginRetrieveCollector4Res carries such rows in
 * ExItemList.
 */
namespace Varno.Shared;

public class NetItemInfo : NetData
{
    public int ItemID;
    public int Stack;
    public int LastTransferTime;
}

public class ItemConsumptionInfo : NetData
{
    public int ItemID;
    public int Amount;
}

public class NetItemInfoEx : NetData
{
    public int n_ID;
    public int n_TYPE;
    public int n_TYPE_X;
    public string s_ICON = "";
    public int n_RARE;
    public int f_VALUE_X;
    public int f_VALUE_Y;
    public int n_SELL_ID;
    public int n_SELL_COUNT;
    public int n_MAX;
    public int n_FAKEITEM;
    public string s_HOWTOGET = "";
    public string w_NAME = "";
    public string w_TIP = "";
}
