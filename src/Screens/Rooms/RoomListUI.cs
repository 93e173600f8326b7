using Varno.Game.Friends;
using Varno.Game.Rooms;

namespace Varno.Screens.Rooms;

/// <summary>Open rooms, of which the player joins one. Without any the list asks again by itself.</summary>
public abstract class RoomListUI : VarnoUIBase
{
    private const float Pause = 4;

    [Bound] private LoopScroll roomList = null!;
    [Bound] private SceneObject canvasNoResultMsg = null!, chatBtn = null!;

    /// <summary>The room at whose door the player waits for an answer.</summary>
    private RoomData? _wanted;

    internal List<RoomData> Rooms { get; } = [];

    protected static VarnoMatchManager Match => VarnoMatchManager.Instance;

    public abstract void OnClickBtnRefresh();
    /// <summary>What comes before the player asks to be let in.</summary>
    protected abstract void Knock(RoomData room);
    protected abstract void Enter(RoomData room, bool isChallenge);

    protected override void OnEnabled() => this.Hear(CM.RSJoinPrepareRoom, OnJoined);

    /// <summary>Logs in to the match server and asks for rooms.</summary>
    protected void Begin(Callback? loggedIn = null)
    {
        _EscapeEvent = EscapeEvent.CLOSE_UI;
        canvasNoResultMsg.IsOn = false;
        chatBtn.IsOn = Save.Setting.Community && UI.Has(FriendScreens.Chat);
        Match.MatchServerLogin(() =>
        {
            loggedIn?.Invoke();
            if (!Exists(this)) return;
            OnClickBtnRefresh();
            StartRoutine(Watch());
        }, autoSealBattleSetting: true);
    }

    private IEnumerator<Wait?> Watch()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Pause);
            if (Rooms.Count == 0 && !Match.Disconnect && UIManager.Instance.LastUI == this) OnClickBtnRefresh();
        }
    }

    protected void Show(int count, Func<int, RoomData> room, Component unit)
    {
        Rooms.Clear();
        for (int i = 0; i < count; i++) Rooms.Add(room(i));
        roomList.Fill(unit.SceneObject, count);
        canvasNoResultMsg.IsOn = count == 0;
    }

    internal void Join(RoomData room)
    {
        if (_wanted is not null && !Match.Disconnect) return;
        Knock(room);
        _wanted = Match.JoinRoom(room.Ip, room.Port, room.RoomId, room.Capacity) ? room : null;
    }

    private void OnJoined(object? message)
    {
        if (_wanted is not { } room || message is not RSJoinPrepareRoom answer) return;
        _wanted = null;
        if (answer.Result != (int)Code.MATCH_JOINROOM_SUCCESS)
        {
            VarnoGameManager.Instance.ShowConfirmMsg("ROOM_CANNOT_JOIN");
            OnClickBtnRefresh();
            return;
        }
        Match.SingleMatch = false;
        Enter(room, answer.Ischallenge);
    }

    /// <summary>Players tell the codes of their rooms in the chat.</summary>
    public void OnClickChannel() => UI.Open(FriendScreens.Chat, chat => chat.Setup(ChatChannel.SystemChannel));
}
