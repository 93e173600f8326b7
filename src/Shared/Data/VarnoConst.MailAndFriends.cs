namespace Varno.Shared;

/// <summary>Mail, friends and chat.</summary>
public static partial class VarnoConst
{
    /// <summary>Mailbox size, shown with "{0}/{1}" as the prepared mails over the value, and the first argument of "MAIL_PROMPT".</summary>
    public static int MAIL_BOX_MAX { get; set; }
    /// <summary>Time in seconds that a mail is kept.</summary>
    public static int MAIL_REMOVECOUNT { get; set; }
    /// <summary>Most mails collected by one retrieve-all.</summary>
    public static int MAIL_ONECOUNT { get; set; }
    /// <summary>Maximum number of friends.</summary>
    public static int FRIEND_LIMIT { get; set; }
    /// <summary>Maximum outstanding friend requests sent.</summary>
    public static int FRIEND_INVITE_LIMIT { get; set; }
    /// <summary>Maximum block-list size.</summary>
    public static int BLACKLIST_LIMIT { get; set; }
    /// <summary>Stamina in one friend gift.</summary>
    public static int GIFT_AP { get; set; }
    /// <summary>Number of friend stamina gifts a player may collect.</summary>
    public static int GIFT_AP_LIMIT { get; set; }
    public static int RECENT_LIMIT { get; set; }
    /// <summary>Number of messages kept in the chat log of the zone channel (ChatChannel 2), the cross-server channel (3) and the friend channel (7).</summary>
    public static int WORLD_CHANNEL_COUNT { get; set; }
    /// <summary>Number of messages kept in the chat log of the zone channel (ChatChannel 2), the cross-server channel (3) and the friend channel (7).</summary>
    public static int CROSS_CHANNEL_COUNT { get; set; }
    /// <summary>Number of messages kept in the chat log of the zone channel (ChatChannel 2), the cross-server channel (3) and the friend channel (7).</summary>
    public static int FRIEND_CHANNEL_COUNT { get; set; }
}
