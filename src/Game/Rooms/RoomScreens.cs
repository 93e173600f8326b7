namespace Varno.Game.Rooms;

/// <summary>Where players meet for a battle.</summary>
public static class RoomScreens
{
    public static readonly ScreenId<ICoopScreen> Coop = new("UI_CoopStageSelectUI");
    public static readonly ScreenId CoopRoom = new("UI_CoopRoomMain");
    public static readonly ScreenId<ISparringScreen> Sparring = new("UI_PvpRoomSelect");
    /// <summary>Looks for somebody to spar with.</summary>
    public static readonly ScreenId Match = new("UI_PvpMatch");
    /// <summary>The sparring season. It takes the loading page away itself.</summary>
    public static readonly ScreenId Season = new("UI_Qualifing");
    public static readonly ScreenId FriendBattle = new("UI_FriendBattle");
    public static readonly ScreenId FriendRoom = new("UI_FriendPVPRoomMain");
    public static readonly ScreenId<IInvitationScreen> Invitation = new("UI_BattleInvite");
}

/// <summary>The stages that Menders share, opened at one of them.</summary>
public interface ICoopScreen
{
    int LinkSelectStageMainId { set; }
    int LinkSelectStageSubId { set; }
    void Setup();
}

/// <summary>The rooms for friendly fights, and what they give.</summary>
public interface ISparringScreen
{
    void Setup();
    void OnCickRewardBtn();
}

/// <summary>The question whether to join somebody's battle.</summary>
public interface IInvitationScreen
{
    /// <summary>Those that wait behind the one shown.</summary>
    Queue<BattleInviteInfo> QueueInvite { get; }
    void Setup(BattleInviteInfo invitation, STAGE_TABLE stage, bool isFriendPVP);
}
