/*
 * Holds the data behind the draws: a player's counts and guarantees, box contents and status, and
 * two table rows whose names end in InfoEx. In those rows the n_ fields are int or sbyte, and the
 * s_ and w_ fields are strings that start empty.
 */
namespace Varno.Shared;

public class NetGachaEventRecord : NetData
{
    public int GachaEventID;
    public int DrawCount;
    public int TotalDrawCount;
    public int LastDrawTime;
    public int SetupDrawCount;
}

public class NetGachaInfoEx : NetData
{
    public int n_ID;
    public int n_GROUP;
    public sbyte n_TYPE;
    public sbyte n_RANK;
    public sbyte n_REWARD_TYPE;
    public int n_REWARD_ID;
    /// <summary>
    /// Both bounds are kept as given; nothing here compares them, so code that fills a row must
    /// keep them in order.
    /// </summary>
    public int n_AMOUNT_MIN;
    public int n_AMOUNT_MAX;
    public sbyte n_PICKUP;
    public int n_VALUE;
}

public class NetGachaEventInfoEx : NetData
{
    public int n_ID;
    public string s_NAME = "";
    public int n_TYPE;
    public int n_GROUP;
    public int n_SORT;
    public string s_IMG = "";
    public int n_COIN_ID;
    public int n_COIN_MOUNT;
    public int n_LIMIT;
    public sbyte n_RESET_RULE;
    public int n_PRE;
    public int n_SHOWTYPE;
    public int n_RANKING_BONUS;
    public int n_BONUS;
    public int n_BONUS_COUNT;
    public int n_SHOPID;
    /// <summary>
    /// Two numbered pairs of ID and count rather than a list, so a third pair would need new
    /// fields.
    /// </summary>
    public int n_GACHAID_1;
    public int n_GACHACOUNT_1;
    public int n_GACHAID_2;
    public int n_GACHACOUNT_2;
    public int n_LUCKY;
    public int n_LUCKY_GACHA;
    public int n_BUTTON_IMG;
    public int n_SHOWRATE;
    public int n_PERFORM;
    public string w_BUTTON_TEXT = "";
    public string w_BUTTON_TIP = "";
    public string w_CONFIRM_TIP = "";
    /// <summary>
    /// Begin and end are text in this row, unlike the int LastDrawTime of NetGachaEventRecord, so
    /// they must be parsed before the two are compared.
    /// </summary>
    public string s_BEGIN_TIME = "";
    public string s_END_TIME = "";
}

public class NetMultiPlayerGachaInfo : NetData
{
    public int GachaID;
    public sbyte MultiPlayGachaType;
}

public class NetGachaGuaranteeRecord : NetData
{
    public int GroupID;
    public int Value;
}

public class NetBoxGachaStatus : NetData
{
    public int EventID;
    public int CurrentBoxGachaID;
    /// <summary>
    /// Kept beside the current box, so the same CurrentBoxGachaID can occur with different cycle
    /// counts.
    /// </summary>
    public int CycleCounts;
}

public class NetBoxGachaRecord : NetData
{
    public int EventID;
    public int BoxGachaID;
    public int GachaID;
    public int Count;
}
