using System.Text.Json.Serialization;

namespace Varno.LocalServer.Friends;

/// <summary>What a player has told of itself, and whom it knows. It is kept as it stands here.</summary>
internal sealed class PlayerRecord
{
    public string Id = "";
    public int Zone;
    /// <summary>A UserStatus, or the Unix time at which the player left.</summary>
    public int Online;
    public string Name = "";
    /// <summary>The summary that others see in lists.</summary>
    public string Hud = "";
    /// <summary>The whole profile; null before the first upload.</summary>
    public SocketPlayerInfoTmp? Full;
    public int BestWeapon;
    /// <summary>The value for each kind of ranking.</summary>
    public int[] Scores = new int[(int)RankType.TopMaxCount];
    /// <summary>The player wants to hear nobody.</summary>
    public bool IsShielded;

    public HashSet<string> Friends = [], Followed = [], Blocked = [];
    /// <summary>Those who ask to be a friend, with what they wrote.</summary>
    public Dictionary<string, string> Requests = [];
    /// <summary>Those who gave something, with the day on which they last did; below 0 once it was taken.</summary>
    public Dictionary<string, int> Gifts = [];
    /// <summary>Those met lately, the latest first.</summary>
    public List<string> Contacts = [];

    /// <summary>Where the player can be reached; null while it is away.</summary>
    [JsonIgnore]
    public CommunityLink? Link;
    /// <summary>The guild to which the player's game thinks it belongs.</summary>
    [JsonIgnore]
    public int Guild;
    /// <summary>How much the player has said since a time.</summary>
    [JsonIgnore]
    public int SpeaksSince, Lines;
    /// <summary>Whom the player has just asked into a room, and when.</summary>
    [JsonIgnore]
    public readonly Dictionary<string, int> Invited = [];
}
