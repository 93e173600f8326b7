/*
 * Describes events, ranking entries and banners as flat records. In the event and banner records
 * the prefix follows the type: n_ fields are int, s_ and w_ fields are string. Unset numbers are 0
 * and unset texts are empty, never null by default.
 */
namespace Varno.Shared;

public class NetEventEx : NetData
{
    public int n_ID;
    public int n_TYPE;
    public int n_TYPE_X;
    public int n_TYPE_Y;
    public string s_IMG = "";
    public int n_BONUS_TYPE;
    public int n_BONUS_RATE;
    public int n_SP_TYPE;
    public int n_SP_ID;
    public int n_DROP_ITEM;
    public int n_DROP_RATE;
    public int n_COUNTER;
    public int n_LIMIT;
    public int n_RESET_RULE;
    public int n_RANKING;
    public int n_POINT;
    public int n_BOXGACHA;
    public int n_RESULT;
    public int n_SHOP;
    public int n_MISSION;
    public int n_HOMETOP;
    public string w_NAME = "";
    /// <summary>
    /// Times are plain text here and nothing in this record parses them, so an empty or malformed
    /// one shows up only where it is read.
    /// </summary>
    public string s_BEGIN_TIME = "";
    public string s_END_TIME = "";
    public string s_RANKING_TIME = "";
    public string s_REMAIN_TIME = "";
}

public class EventRankingInfo : NetData
{
    /// <summary>
    /// Player ids are strings across the protocol, so compare them as text and not as numbers.
    /// </summary>
    public string PlayerID = "";
    public int Ranking;
    public int Score;
}

public class NetBannerEx : NetData
{
    public int n_ID;
    public int n_SORT;
    public string s_IMG = "";
    public int n_UILINK;
    public string s_URL = "";
    public int n_DISABLETYPE;
    public int n_DISABLETYPE_X;
    public string s_BEGIN_TIME = "";
    public string s_END_TIME = "";
}
