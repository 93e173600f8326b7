using Google.FlatBuffers;

namespace Varno.LocalServer.Friends;

/// <summary>What players tell of themselves, and what others see of it.</summary>
internal sealed partial class Community
{
    /// <summary>Letters of all that a player tells of itself. A whole crew takes half of them.</summary>
    private const int LongestProfile = 1 << 17;
    /// <summary>Letters of the summary beside a name, which stands in lists of many players. A game's has half of them.</summary>
    private const int LongestSummary = 1000;
    private const int MostNamed = 1000, LongestId = 64;

    private SendProtocol? AnswerPlayers(PlayerRecord player, IFlatbufferObject request)
    {
        switch (request)
        {
            case RQSetPlayerInfo info when Summary(player, info.PlayerHUD) is { } summed:
                SocketPlayerInfoTmp told = new()
                {
                    PlayerHUD = JsonHelper.Serialize(summed), InfoJSON = info.InfoJSON ?? "", CharJSON = info.CharJSON ?? "", WeaponJSON = info.WeaponJSON ?? "",
                    ChipJSON = info.ChipJSON ?? "", EquipJSON = info.EquipJSON ?? "",
                    FinalStrikeJSON = info.FinalStrikeJSON ?? "", TitleJSON = info.TitleJSON ?? "",
                };
                if (!Fits(told.PlayerHUD, told.InfoJSON, told.CharJSON, told.WeaponJSON, told.ChipJSON, told.EquipJSON, told.FinalStrikeJSON, told.TitleJSON)) return null;
                player.Full = told;
                _changed.Add(player);
                return null;
            case RQSetPlayerHUD { PlayerHUD: var hud } when Summary(player, hud) is { } seen:
                (player.Name, player.Hud) = (seen.m_Name, JsonHelper.Serialize(seen));
                _changed.Add(player);
                return null;
            case RQSetBusyStatus { Busy: > 0 and < LeastTime } status:
                player.Online = status.Busy;
                Announce(player, status.Busy == (int)UserStatus.Fighting ? FriendMessageType.FriendInQuest : FriendMessageType.FriendOutQuest);
                return null;
            case RQGetPlayerHUD asked:
                string summary = Find(asked.PlayerID)?.Hud ?? "";
                Code result = summary == "" ? Code.COMMUNITY_PLAYER_GET_INFO_FAIL : Code.COMMUNITY_PLAYER_GET_INFO_SUCCESS;
                return FlatBufferCCHelper.CreateRSGetPlayerHUD((int)result, summary);
            case RQGetPlayerHUDList asked:
                return FlatBufferCCHelper.CreateRSGetPlayerHUDList((int)Code.COMMUNITY_PLAYER_GET_INFO_SUCCESS,
                    Huds(Known(asked.PlayerID, asked.PlayerIDLength).Where(p => p.Hud != "")));
            case RQGetTargetInfo { TargetID: var id } when Find(id)?.Full is { } full:
                return FlatBufferCCHelper.CreateRSGetTargetInfo(full.PlayerHUD, full.InfoJSON, full.CharJSON, full.WeaponJSON,
                    full.ChipJSON, full.EquipJSON, full.FinalStrikeJSON, full.TitleJSON);
            // Of whoever has just come only the summary is known, and of whoever has deleted his game only the number.
            case RQGetTargetInfo { TargetID: { Length: <= LongestId } id }:
                return FlatBufferCCHelper.CreateRSGetTargetInfo(Find(id) is { Hud: not "" } newcomer ? newcomer.Hud : JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = id }),
                    "", "", "", "", "", "", "");
            case RQGetPlayerCharacterInfoList asked:
                string[] crews = [.. Named(asked.PlayerIDList, asked.PlayerIDListLength).Select(id => Find(id)?.Full?.CharJSON ?? "")];
                if (crews.Sum(crew => (long)crew.Length) > SocketLink.MostNews) throw new InvalidDataException($"{crews.Length} long crews in one message");
                return FlatBufferCCHelper.CreateRSGetPlayerCharacterInfoList((int)Code.COMMUNITY_GET_PLAYER_CHARACTER_INFO_LIST_SUCCESS, crews);
            case RQGetBusyList asked:
                PlayerRecord[] known = Known(asked.PlayerID, asked.PlayerIDLength);
                return FlatBufferCCHelper.CreateRSGetBusyList((int)Code.COMMUNITY_GET_BUSY_LIST_SUCCESS, Ids(known), Statuses(known));
            case RQFriendSearchByName { PlayerName: { Length: > 0 } wanted }:
                // Many have no name yet; their profile says an id all the same.
                PlayerRecord[] found = [.. _players.Values.Where(p => p != player && p.Hud != "" && (p.Id == wanted || p.Name.Contains(wanted, StringComparison.OrdinalIgnoreCase))).Take(MostNamed)];
                return FlatBufferCCHelper.CreateRSFriendSearchByName(Ids(found), Names(found), Huds(found));
            default:
                return null;
        }
    }

    /// <summary>What a player tells of itself, under a name without marks; nothing if it is about somebody else.</summary>
    private SocketPlayerHUD? Summary(PlayerRecord player, string? told)
    {
        if (told is null or { Length: > LongestSummary } || !JsonHelper.TryDeserialize(told, out SocketPlayerHUD? hud) || hud.m_PlayerId != player.Id) return null;
        hud.m_Name = AccountRules.Name(hud.m_Name ?? "");
        if (StandingOf(player) is { } known) (hud.m_Level, hud.m_Power) = (known.Level, known.Power);
        return hud;
    }

    /// <summary>Reckoned once for all that comes in a frame: it takes some time, in which everybody waits.</summary>
    private Standing? StandingOf(PlayerRecord player) => _standings.TryGetValue(player, out Standing? known) ? known : _standings[player] = _terms.StandingOf(player.Id);

    public sbyte? StarsOf(string player, int hero) => PackedText.Read<ShownHero>(Find(player)?.Full?.CharJSON).GetValueOrDefault($"{hero}")?.netInfo?.Star;

    private sealed class ShownHero { public NetCharacterInfo? netInfo; }

    private PlayerRecord? Find(string? id) => id is null ? null : _players.GetValueOrDefault(id);

    private PlayerRecord[] Known(IEnumerable<string?> ids) => [.. ids.Select(Find).OfType<PlayerRecord>()];
    private PlayerRecord[] Known(Func<int, string?> id, int count) => Known(Named(id, count).Distinct());

    private static bool Fits(params string[] texts) => texts.Sum(t => t.Length) <= LongestProfile;

    /// <summary>The players that a message names. A few bytes can name one long text again and again: whoever does so is no game.</summary>
    private static IEnumerable<string> Named(Func<int, string?> id, int count)
    {
        if (count > MostNamed) throw new InvalidDataException($"{count} players in one message");
        for (int i = 0; i < count; i++) yield return (id(i) ?? "") is { Length: <= LongestId } one ? one : throw new InvalidDataException("no player has such an id");
    }

    private static string[] Ids(IEnumerable<PlayerRecord> players) => [.. players.Select(p => p.Id)];
    private static int[] Statuses(PlayerRecord[] players) => Array.ConvertAll(players, p => p.Online);
    private static string[] Names(IEnumerable<PlayerRecord> players) => [.. players.Select(p => p.Name)];
    private static string[] Huds(IEnumerable<PlayerRecord> players) => [.. players.Select(p => p.Hud)];
}
