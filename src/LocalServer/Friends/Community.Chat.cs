using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>Who hears what is said, what was said before, and invitations to a battle.</summary>
internal sealed partial class Community
{
    private const int LongestLine = 2000;
    /// <summary>Letters of what is said: as many as the game's own field takes.</summary>
    private const int LongestWords = 120;
    /// <summary>Lines that a player can say in so many seconds. Games let him say two.</summary>
    private const int MostLines = 10, Breath = 10;
    /// <summary>Seconds between two invitations to the same player. Games wait for ten, and messages take their time.</summary>
    private const int BetweenInvitations = 8;

    private SendProtocol? AnswerChat(PlayerRecord player, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQChatSetShield shield:
                player.IsShielded = shield.Flag != 0;
                _changed.Add(player);
                return null;
            case RQChatGetMessage asked:
                return History(player, (ChatChannel)asked.Channel);
            case RQChatSendMessage line when MaySpeak(player) && Signed(player, line.Message) is { } said:
                Say(player, (ChatChannel)line.Channel, line.TargetID ?? "", said, line.Token ?? "");
                return null;
            case RQChatTargetListSendMessage { Channel: (int)ChatChannel.TeamChannel, TargetIDLength: var count } line when MaySpeak(player) && Signed(player, line.Message) is { } said:
                Tell(player, Known(line.TargetID, count), new((int)ChatChannel.TeamChannel, player.Zone, player.Id, "", Now, said));
                return null;
            case RQBattleInvite invite:
                Invite(player, invite.TargetID, CommunityMessageType.BattleInvite, invite.Result, invite.InfoJSON);
                return null;
            case RQFriendBattleInvite invite:
                Invite(player, invite.TargetID, CommunityMessageType.FriendBattleInvite, invite.Result, invite.InfoJSON);
                return null;
            default:
                return null;
        }
    }

    private bool MaySpeak(PlayerRecord player)
    {
        if (Now - player.SpeaksSince is < 0 or >= Breath) (player.SpeaksSince, player.Lines) = (Now, 0);
        return player.Lines++ < MostLines;
    }

    /// <summary>What a player says, under that player's name. Others must be able to show it; what they can't show is nothing.</summary>
    private static string? Signed(PlayerRecord player, string? line)
    {
        if (line is not { Length: > 0 and <= LongestLine } || !JsonHelper.TryDeserialize(line, out MessageStruct? said) || said.RichText is null) return null;
        (said.NickName, said.RichText) = (player.Name, OneLine(said.RichText, LongestWords));
        return JsonHelper.Serialize(said);
    }

    /// <summary>A text without breaks: one that is many lines high would push away what stands beside it.</summary>
    private static string OneLine(string text, int longest)
    {
        string line = new([.. text.Select(c => char.IsControl(c) ? ' ' : c)]);
        return line.Length <= longest ? line : line[..(char.IsHighSurrogate(line[longest - 1]) ? longest - 1 : longest)];
    }

    private void Say(PlayerRecord player, ChatChannel channel, string target, string text, string token)
    {
        var line = new ChatLine((int)channel, player.Zone, player.Id, target, Now, text);
        switch (channel)
        {
            case ChatChannel.ZoneChannel:
                _store.Add(line);
                Tell(player, _players.Values.Where(p => p.Zone == player.Zone), line);
                break;
            case ChatChannel.CrossZoneChannel when _terms.HasPaid(player.Id, token):
                _store.Add(line);
                Tell(player, _players.Values, line);
                break;
            // The lines of a guild are kept under its number.
            case ChatChannel.GuildChannel when GuildOf(player.Id) is { } guild:
                _store.Add(line with { Zone = guild.Id });
                Tell(player, Known(guild.Members.Select(m => m.MemberId)), line);
                Speak(guild, player, $"NEIGHBOUR_ANSWERS_{Random.Shared.Next(1, 4)}");
                break;
            case ChatChannel.FriendChannel when Find(target) is { } other:
                if (!other.Blocked.Contains(player.Id)) _store.Add(line);
                Tell(player, [other], line);
                AnswerLine(other, player);
                break;
            // Whoever has deleted his game won't read it, but it was said.
            case ChatChannel.FriendChannel:
                Tell(player, [], line);
                break;
        }
    }

    /// <summary>The speaker hears it too: that is how a line gets into its own log.</summary>
    private static void Tell(PlayerRecord speaker, IEnumerable<PlayerRecord> listeners, ChatLine line)
    {
        SendProtocol message = FlatBufferCCHelper.CreateNTChatMessage(line.Channel, line.Sender, line.Target, line.Text);
        speaker.Link?.Tell(message);
        foreach (PlayerRecord listener in listeners)
            if (listener != speaker && !listener.IsShielded && !listener.Blocked.Contains(speaker.Id)) listener.Link?.Tell(message);
    }

    private SendProtocol History(PlayerRecord player, ChatChannel channel)
    {
        List<ChatLine> lines = channel switch
        {
            ChatChannel.SystemChannel => TownNews(player),
            ChatChannel.ZoneChannel => _store.Newest((int)channel, player.Zone, "", _terms.Constant("WORLD_CHANNEL_COUNT")),
            ChatChannel.CrossZoneChannel => _store.Newest((int)channel, 0, "", _terms.Constant("CROSS_CHANNEL_COUNT")),
            ChatChannel.GuildChannel when GuildOf(player.Id) is { } guild => _store.Newest((int)channel, guild.Id, "", _terms.Constant("WORLD_CHANNEL_COUNT")),
            ChatChannel.FriendChannel => _store.Newest((int)channel, 0, player.Id, _terms.Constant("FRIEND_CHANNEL_COUNT")),
            _ => [],
        };
        return FlatBufferCCHelper.CreateRSChatGetMessage((int)Code.COMMUNITY_CHAT_GET_MESSAGE_SUCCESS, [.. lines.Select(l => l.Channel)],
            [.. lines.Select(l => l.Sender)], [.. lines.Select(l => l.Target)], [.. lines.Select(l => l.Time)], [.. lines.Select(l => l.Text)]);
    }

    private void Invite(PlayerRecord player, string? target, CommunityMessageType kind, int result, string? room)
    {
        // Neighbours come to no fight. Whoever waits for one shall know it.
        if (_neighbours.Exists(n => n.Id == target)) player.Link?.Tell(FlatBufferCCHelper.CreateNTCommunityMessage((int)kind, (int)BattleInviteMessageType.InviteDisagree, ""));
        if (Find(target) is not { Link: { } link } other || other == player || other.Blocked.Contains(player.Id)) return;
        // The game of whoever can't come says so, and only to somebody who has just asked him.
        if (result == (int)BattleInviteMessageType.InviteDisagree && other.Invited.TryGetValue(player.Id, out int asked) && Now - asked is >= 0 and < BetweenInvitations)
            link.Tell(FlatBufferCCHelper.CreateNTCommunityMessage((int)kind, result, player.Name));
        if (result != (int)BattleInviteMessageType.BattleInvite || room is null or { Length: > LongestLine } || !JsonHelper.TryDeserialize(room, out BattleInviteInfo? invitation) || invitation.RoomId is null) return;
        foreach ((string old, int time) in player.Invited)
            if (Now - time is < 0 or >= BetweenInvitations) player.Invited.Remove(old);
        if (!player.Invited.TryAdd(other.Id, Now)) return;
        (invitation.Inviter, invitation.InviterName) = (player.Id, player.Name);
        _terms.Invited(player.Id, invitation.RoomId, other.Id);
        link.Tell(FlatBufferCCHelper.CreateNTCommunityMessage((int)kind, result, JsonHelper.Serialize(invitation)));
    }
}
