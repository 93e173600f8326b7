using System.Net.Sockets;

namespace Varno.LocalServer.Friends;

/// <summary>Plays the community server: friends, chat, guilds and rankings.</summary>
/// <param name="file">The database that keeps what players have told; without one it lives as long as the server.</param>
/// <param name="report">Receives a line when a rule failed; without it, standard error does.</param>
public sealed class CommunityServer(CommunityTerms terms, string file = ":memory:", Action<string>? report = null) : SocketServer(report)
{
    private readonly Community _community = new(terms, file);

    private protected override SocketLink Take(TcpClient client) => new CommunityLink(client, _community);

    /// <summary>Lets the neighbours move in. <paramref name="text"/> finds the text of a key (second) in the language of a player (first), <paramref name="inAll"/> in all of them.</summary>
    internal void Settle(Neighbours people, Func<string, string, string> text, Func<string, string> inAll)
    {
        lock (_community) _community.Settle(people, text, inAll);
    }

    /// <summary>Takes what waits for a player from another; false when nothing does.</summary>
    public bool TakeGift(string player, string giver)
    {
        lock (_community) return _community.TakeGift(player, giver);
    }

    /// <summary>Whether both are friends.</summary>
    public bool AreFriends(string player, string other)
    {
        lock (_community) return _community.AreFriends(player, other);
    }

    /// <summary>The stars of a player's hero, as others may see it; null for one whom the player doesn't have.</summary>
    public sbyte? StarsOf(string player, int hero)
    {
        lock (_community) return _community.StarsOf(player, hero);
    }

    /// <summary>Looks up here who is in which guild, and lets the neighbours into the guilds.</summary>
    internal void Follow(Guilds.GuildStore guilds, ServerTables tables)
    {
        lock (_community) _community.Follow(guilds, tables);
    }

    /// <summary>What neighbours have written on flags and boards, in the language of whoever reads it.</summary>
    internal string Translate(string player, string text)
    {
        lock (_community) return _community.Translate(player, text);
    }

    /// <summary>Whether somebody has ever told anything of itself here.</summary>
    public bool Knows(string player)
    {
        lock (_community) return _community.Knows(player);
    }

    /// <summary>The account is gone, and so is all that others see of it.</summary>
    internal void Forget(string player)
    {
        lock (_community) _community.Forget(player);
    }

    /// <inheritdoc/>
    public override void Dispose()
    {
        base.Dispose();
        lock (_community)
            if (!_community.IsClosed) _community.Dispose();
    }
}
