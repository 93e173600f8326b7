using System.Security.Cryptography;

namespace Varno.LocalServer.Rooms;

/// <summary>Somebody in a room in which players gather.</summary>
/// <param name="Link">The line to this player's game.</param>
internal sealed record Member(MatchLink Link)
{
    public string Player { get; } = Link.Player;
    /// <summary>What the player brings into the battle.</summary>
    public required string Setting
    {
        get;
        set => (field, Name) = (value, Seals.NameIn(value));
    }
    /// <summary>As the game server knows him.</summary>
    public string Name { get; private set; } = "";
    public bool IsReady { get; set; }
}

/// <summary>A room in which players gather before a battle. Who came first of those who are still there owns it.</summary>
internal sealed class PrepareRoom(string id, bool isPvp)
{
    public string Id => id;
    public bool IsPvp => isPvp;
    /// <summary>In a duel the match type; 0 otherwise.</summary>
    public int Type;
    public int Stage;
    public short Capacity;
    public string Name = "", Condition = "";
    public bool IsPublic, IsChallenge;
    /// <summary>Waits for the player whom its owner has just fought.</summary>
    public bool IsContinued;
    /// <summary>The battle is being opened: nobody comes in any more.</summary>
    public bool IsStarting;

    public List<Member> Members { get; } = [];
    /// <summary>Whom the owner has sent away.</summary>
    public HashSet<string> Unwelcome { get; } = [];
    public bool IsFull => Members.Count >= Capacity;
    /// <summary>Short enough to be read to a friend, and without letters that look like others.</summary>
    public string Code { get; private set; } = NewCode();

    public Member? Find(MatchLink link) => Members.Find(m => m.Link == link);
    public bool IsOwner(MatchLink link) => Members.Count > 0 && Members[0].Link == link;

    private static string NewCode() => RandomNumberGenerator.GetString("ABCDEFGHJKLMNPQRSTUVWXYZ23456789", 6);

    /// <summary>Whoever knows the old code can't come by it any more. All members hear the new one.</summary>
    public void ChangeCode()
    {
        Code = NewCode();
        TellAll(FlatBufferCMHelper.CreateNTInviteCodeChange(Code));
    }

    public void TellAll(SendProtocol message) => Members.ForEach(m => m.Link.Tell(message));
}
