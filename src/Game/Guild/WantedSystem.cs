using Varno.Game.Friends;
using Varno.Game.Heroes;
using Varno.Game.Stages;

namespace Varno.Game.Guild;

/// <summary>An errand that the player's heroes may do, or are doing.</summary>
public sealed record WantedTargetInfo(NetWantedInfo WantedInfo, WANTED_TABLE WantedAttrData, WANTED_SUCCESS_TABLE SuccessAttrData)
{
    public WantedTargetState State => WantedInfo.Received > 0 ? WantedTargetState.Received : WantedInfo.StartTime == 0 ? WantedTargetState.Normal
        : VarnoGameManager.Instance.ServerUnixTimeNowUTC < WantedInfo.FinishTime ? WantedTargetState.Started : WantedTargetState.Finished;
}

/// <summary>Nobody has been sent; the crew is out; it is back; all is paid.</summary>
public enum WantedTargetState { Normal, Started, Finished, Received }

/// <summary>A hero who could go: one of the player's own, or one that a friend lends.</summary>
public sealed record WantedMemberInfo(NetCharacterInfo CharacterInfo, SocketPlayerHUD? PlayerHUD = null)
{
    public NetWantedHelpInfo? HelpInfo => PlayerHUD is { } friend ? new() { PlayerID = friend.m_PlayerId, CharacterID = CharacterInfo.CharacterID, CharacterStar = CharacterInfo.Star } : null;
}

/// <summary>The errands of the player's guild: which there are, and who is out or could go.</summary>
public sealed class WantedSystem : Singleton<WantedSystem>
{
    private List<NetWantedInfo> _errands = [];

    public readonly News<Action> OnChangedEvent = new();

    public WantedSystem() => SignalDispatcher.Instance.AddHandler(CC.RSGetPlayerCharacterInfoList, OnGetPlayerCharacterInfoList);

    public List<WantedTargetInfo> WantedTargetInfoCacheList { get; private set; } = [];
    /// <summary>Heroes who are out.</summary>
    public IEnumerable<int> DepartedCharacterCacheList => _errands.SelectMany(e => e.CharacterIDs);
    /// <summary>Friends who are helping.</summary>
    public IEnumerable<string> HelpingFriends => _errands.Select(e => e.WantedHelpInfo?.PlayerID).OfType<string>();
    /// <summary>Whether a crew is back with its prizes, as far as the player's own game knows: it asks for errands only where they are shown.</summary>
    public static bool IsAnybodyBack => Save.ErrandBack is > 0 and var back && back <= VarnoGameManager.Instance.ServerUnixTimeNowUTC;
    /// <summary>How often friends have helped today.</summary>
    public int UsedHelpCount { get; private set; }

    /// <summary>Each friend lends the hero who leads at home.</summary>
    public List<WantedMemberInfo> FriendInfoList { get; private set; } = [];
    private string[] _asked = [];

    public void ReqRetrieveWantedInfo(Action? answered = null, Action? failed = null) => GuildSystem.Ask(new RetrieveWantedInfoReq(), Code.WANTED_GET_INFO_SUCCESS, answer =>
    {
        UsedHelpCount = answer.HelpCount;
        Take(answer.WantedInfoList);
        AskFriends();
        answered?.Invoke();
    }, failed: failed);

    public void ReqWantedStart(int slot, IEnumerable<int> crew, NetWantedHelpInfo? help, Action started) => GuildSystem.Ask(
        new WantedStartReq { Slot = (sbyte)slot, CharacterIDs = [.. crew], WantedHelpInfo = help }, Code.WANTED_START_SUCCESS, answer =>
    {
        UsedHelpCount = answer.HelpCount;
        Take(answer.WantedInfo);
        started();
    }, Renew);

    /// <param name="isBoost">Pays crystals for what isn't finished yet.</param>
    /// <param name="received">Hears what the crew has brought, and how well it went.</param>
    public void ReqReceiveWanted(int slot, bool isBoost, Action<List<NetRewardInfo>, WantedSuccessType> received) => GuildSystem.Ask(
        new ReceiveWantedReq { Slot = (sbyte)slot, IsBoost = (sbyte)(isBoost ? 1 : 0) }, Code.WANTED_RECEIVE_SUCCESS, answer =>
    {
        if (GuildSystem.Instance.GuildInfoCache is { } guild)
        {
            // Merit that doesn't grow has been spent at once: the guild is another one now.
            if (answer.GuildScore <= guild.Score) GuildSystem.Instance.ReqGetGuildInfo(false, GuildSystem.Instance.TellOfFunds);
            GuildSystem.Instance.Take(guild.Money, answer.GuildScore);
            GuildSystem.Instance.TellOfFunds();
        }
        Take(answer.WantedInfo);
        received(answer.RewardEntities?.RewardList ?? [], (WantedSuccessType)answer.SuccessType);
    }, Renew);

    /// <summary>Pays crystals for another errand.</summary>
    public void ReqRefreshWantedSlot(int slot) => GuildSystem.Ask(new RefreshWantedSlotReq { Slot = (sbyte)slot }, Code.WANTED_REFRESH_SLOT_SUCCESS, answer => Take(answer.WantedInfo), Renew);

    /// <summary>What the server refuses, it knows better: the player may have done it elsewhere.</summary>
    private void Renew(Code code)
    {
        if (code == Code.WANTED_START_PLAYERAP_NOT_ENOUGH) StageHelper.OfferEnergy();
        else if (code >= Code.WANTED_CHARACTER_USED_FAIL) ReqRetrieveWantedInfo();
    }

    private void Take(NetWantedInfo? changed)
    {
        if (changed is not null) Take([.. _errands.Select(e => e.Slot == changed.Slot ? changed : e)]);
    }

    private void Take(List<NetWantedInfo> errands)
    {
        _errands = errands;
        WantedTargetInfoCacheList = [.. from e in errands
            let row = Data.WANTED_TABLE_DICT.GetValueOrDefault(e.WantedID)
            let chances = Data.WANTED_SUCCESS_TABLE_DICT.GetValueOrDefault(row?.n_WANTED_SUCCESS ?? 0)
            where row is not null && chances is not null
            select new WantedTargetInfo(e, row, chances)];
        Save.ErrandBack = errands.Where(e => e.StartTime > 0 && e.Received == 0).Select(e => (long)e.FinishTime).DefaultIfEmpty().Min();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_GUILD_HINT, false);
        OnChangedEvent.Tell?.Invoke();
    }

    private void AskFriends()
    {
        _asked = [.. VarnoCommunityManager.Instance.dicFriend.Keys];
        FriendInfoList = [];
        // Each lends the hero whom he plays by now.
        if (_asked.Length > 0) GuildSystem.Instance.RenewHUD(_asked, () => CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetPlayerCharacterInfoList(_asked)));
    }

    private void OnGetPlayerCharacterInfoList(object? message)
    {
        if (message is not RSGetPlayerCharacterInfoList { Result: (int)Code.COMMUNITY_GET_PLAYER_CHARACTER_INFO_LIST_SUCCESS } answer) return;
        List<WantedMemberInfo> found = [];
        for (int i = 0; i < Math.Min(answer.CharacterInfoJSONListLength, _asked.Length); i++)
            if (VarnoCommunityManager.Instance.dicHUD.TryGetValue(_asked[i], out SocketPlayerHUD? hud) &&
                PackedText.Read<CharacterInfo>(answer.CharacterInfoJSONList(i)).GetValueOrDefault($"{hud.m_StandbyCharID}")?.netInfo is { } hero && Data.CHARACTER_TABLE_DICT.ContainsKey(hero.CharacterID))
                found.Add(new(hero, hud));
        FriendInfoList = found;
        OnChangedEvent.Tell?.Invoke();
    }

    /// <summary>The player's heroes.</summary>
    public static List<WantedMemberInfo> Heroes => [.. Net.dicCharacter.Values.Select(hero => hero.netInfo).OfType<NetCharacterInfo>().Where(hero => hero.State == 1).Select(hero => new WantedMemberInfo(hero))];

    /// <summary>How whoever could go is sorted: by rank or by stars, the humblest first, who has nothing better to do.</summary>
    public CharacterHelper.SortType SortType { get; set; } = CharacterHelper.SortType.RARITY;
    public bool IsSortDescend { get; set; }

    public List<WantedMemberInfo> Sort(List<WantedMemberInfo> members)
    {
        int direction = IsSortDescend ? -1 : 1;
        return [.. members.OrderBy(m => direction * (SortType == CharacterHelper.SortType.STAR ? m.CharacterInfo.Star : Data.CHARACTER_TABLE_DICT[m.CharacterInfo.CharacterID].n_RARITY)).ThenBy(m => -direction * m.CharacterInfo.CharacterID)];
    }
}
