namespace Varno.Game.Rooms;

/// <summary>Where players meet for a battle.</summary>
public static class RoomScreens
{
    public static readonly ScreenId<ICoopScreen> Coop = new("UI_CoopStageSelectUI");
    public static readonly ScreenId<ICoopRoomScreen> CoopRoom = new("UI_CoopRoomMain");
    public static readonly ScreenId<ISparringScreen> Sparring = new("UI_PvpRoomSelect");
    /// <summary>Looks for somebody to spar with.</summary>
    public static readonly ScreenId Match = new("UI_PvpMatch");
    /// <summary>The sparring season. It takes the loading page away itself.</summary>
    public static readonly ScreenId Season = new("UI_Qualifing");
    public static readonly ScreenId FriendBattle = new("UI_FriendBattle");
    public static readonly ScreenId<IDuelRoomScreen> FriendRoom = new("UI_FriendPVPRoomMain");
    public static readonly ScreenId<IInvitationScreen> Invitation = new("UI_BattleInvite");
    /// <summary>News of the battle: who comes, goes and falls.</summary>
    public static readonly ScreenId<IBattleReport> Report = new("UI_PvpReport") { IsNote = true };
    /// <summary>Lives and time of both sides, over a battle between players.</summary>
    public static readonly ScreenId<IDuelBar> DuelBar = new("UI_PvpBar");
    /// <summary>What came of a battle between players.</summary>
    public static readonly ScreenId<IDuelResult> DuelResult = new("UI_PvpEnd");
}

/// <summary>The stages that Menders share, opened at one of them.</summary>
public interface ICoopScreen
{
    int LinkSelectStageMainId { set; }
    int LinkSelectStageSubId { set; }
    void Setup();
}

/// <summary>The room in which Menders gather for one of these stages.</summary>
public interface ICoopRoomScreen
{
    /// <param name="own">What the player brings, if he has just opened the room.</param>
    /// <param name="refresh">Told when the player has left again.</param>
    void Setup(STAGE_TABLE stage, bool isMaster, string roomId, NetSealBattleSettingInfo? own, Callback? refresh);
}

/// <summary>The room in which two friends meet to fight each other.</summary>
public interface IDuelRoomScreen
{
    /// <param name="isContinue">It waits for the last opponent.</param>
    void Setup(bool isHost, string roomID, string inviteCode, STAGE_TABLE stage, bool isContinue);
}

/// <summary>The page on which a player waits for an opponent.</summary>
public interface IMatchScreen
{
    /// <summary>Somebody was found; the battle takes over.</summary>
    bool matchSuccess { set; }
    void RemoveHandler();
    void OnClickCloseBtn();
}

/// <summary>The rooms for friendly fights, and what they give.</summary>
public interface ISparringScreen
{
    void Setup();
    void OnClickRewardBtn();
}

/// <summary>The question whether to join somebody's battle.</summary>
public interface IInvitationScreen
{
    /// <summary>Lines one up behind the one that is shown.</summary>
    void Add(BattleInviteInfo invitation);
    void Setup(BattleInviteInfo invitation, STAGE_TABLE stage, bool isFriendPVP);
}

/// <summary>Lines that everybody in the battle reads for a moment.</summary>
public interface IBattleReport
{
    /// <summary>Adds a line: the text with both names.</summary>
    void SetMsg(string killer, string killed, string key);
}

/// <summary>Lives and time of a battle between players. The host's word counts.</summary>
public interface IDuelBar
{
    void Setup();
    void SetTime(float fTimeSet);
}

/// <summary>The end of a battle between players.</summary>
public interface IDuelResult
{
    /// <param name="nWinType">0 lost, 1 won, 2 a draw.</param>
    /// <param name="coppers">What it has brought.</param>
    void Setup(int nWinType, int coppers);
}
