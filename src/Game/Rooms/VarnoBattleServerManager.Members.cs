using Varno.Game.Stages;

namespace Varno.Game.Rooms;

/// <summary>Who is in the room, and how things stand with each.</summary>
public sealed partial class VarnoBattleServerManager
{
    /// <summary>Asked in every frame, so it costs no memory.</summary>
    private Raw_MemberInfo? Member(string id)
    {
        foreach (Raw_MemberInfo member in ListMemberInfo)
            if (member.PlayerId == id) return member;
        return null;
    }

    public bool HasPlayer(string id) => Member(id) is not null;
    /// <summary>From 1 on; whoever is in no room is in the first team.</summary>
    public int GetPlayerTeam(string id) => Member(id) is { } member ? member.Team + 1 : 1;
    public int GetMainPlayerTeam() => GetPlayerTeam(GameServerService.Instance.PlayerIdentify);
    /// <summary>A team as the player sees it: 1 is his own, 2 the other one, and 0 stays nobody.</summary>
    public int SideOf(int team) => team == 0 ? 0 : team == GetMainPlayerTeam() ? 1 : 2;
    public string GetPlayerName(string id) => Member(id)?.Nickname ?? "";

    public bool CheckPlayerIsInGame(string id) => Member(id) is not { } member || member is { bInGame: true, bInPause: false };
    public bool CheckPlayerPause(string id) => Member(id) is { bInPause: true };

    public void SetPlayerInGame(string id, bool bInGame)
    {
        if (Member(id) is not { } member) return;
        if (member.bInGame && !bInGame)
        {
            member.bSawEnd = IBattle.Current.IsOver;
            ReportWayOut(member);
        }
        member.bInGame = bInGame;
    }

    /// <summary>Whoever has gone while the others still loaded did so behind the loading page.</summary>
    public void TellWhoIsAway() => ListMemberInfo.FindAll(member => !member.bInGame).ForEach(ReportWayOut);

    private static void ReportWayOut(Raw_MemberInfo member) => ReportWay(member.bGaveUp ? "CORP_GOES_HOME" : "CORP_LEAVE_ROOM", member.Nickname);

    public void SetPlayerGaveUp(string id)
    {
        if (Member(id) is { } member) member.bGaveUp = true;
    }

    public void SetPlayerPause(string id, bool bIsPause)
    {
        if (Member(id) is { } member) member.bInPause = bIsPause;
    }

    /// <summary>A player's hero is there. True when all are.</summary>
    public bool SetPlayerBuilt(string id)
    {
        if (Member(id) is { } member) member.bLoadEnd = true;
        return ListMemberInfo.TrueForAll(m => m.bLoadEnd);
    }

    /// <summary>Sends a text to all others in the room.</summary>
    public void BroadcastToRoom(string action) => Client.SendProtocol(FlatBufferCBHelper.CreateRQBroadcastToRoom(action));

    // Who has done what. Whoever plays alone is a member from his first hit on.

    /// <summary>A hit. Between players only hits on players count.</summary>
    public void AddPlayerDMG(string id, int nDmg, int nRealDmg, bool bPlayer)
    {
        if (!bPlayer && StageRun.Current.IsPvp || Doer(id) is not { } doer) return;
        doer.nALLDMG = (int)Math.Min(int.MaxValue, (long)doer.nALLDMG + nDmg);
        if (bPlayer && IsSeason) SeasonAddPlayerDMG(ListMemberInfo.IndexOf(doer), nRealDmg);
    }

    public void AddPlayerKillNum(string id)
    {
        if (Doer(id) is { } doer) doer.nKillNum++;
    }

    public void AddPlayerKillEnemyNum(string id)
    {
        if (Doer(id) is { } doer) doer.nKillEnemyNum++;
    }

    public int GetMainPlayerPower() => Member(GameServerService.Instance.PlayerIdentify)?.nALLDMG ?? 0;
    public int GetMainPlayerKillEnemyNum() => Member(GameServerService.Instance.PlayerIdentify)?.nKillEnemyNum ?? 0;

    /// <summary>Nobody comes into a room by what he does there.</summary>
    private Raw_MemberInfo? Doer(string id)
    {
        if (Member(id) is { } known) return known;
        if (id.Length == 0 || IsMultiply) return null;
        var member = new Raw_MemberInfo(id, "", 0, null);
        ListMemberInfo.Add(member);
        return member;
    }
}
