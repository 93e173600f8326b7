using System.Globalization;

namespace Varno.Battle;

/// <summary>Keeps a stage the same for all who play it together, and begins it when everybody is there.</summary>
public sealed partial class StageSyncManager : SceneSingleton<StageSyncManager>
{
    /// <summary>What members of a room tell each other about the room itself; the numbers travel.</summary>
    private enum Kind { Starts = 1, Time, TimeBack, NewHost, Contact, AsksLoading, Loading, AsksStart, Ticks, Stands }
    /// <summary>How somebody is: there, away for a moment, back, or asked whether he is back.</summary>
    private enum Contact { Alive, Away, Back, AsksBack }

    private const string Prefix = "QPAX";
    /// <summary>Seconds. Whoever is later than that has another reason.</summary>
    private const float LongestDelay = 3;

    /// <summary>How long news take to the others, in seconds; the host measures it.</summary>
    public float HostAvgDelayTime { get; private set; }
    /// <summary>Heroes come without a count.</summary>
    public bool bIgnoreReadyGo { get; set; }
    /// <summary>A script holds all players' keys. The one that has ended its talk does nothing else.</summary>
    public bool bPauseAllPlayerInput
    {
        get;
        set
        {
            if (field && !value) InputManager.Instance.ForgetAnswers();
            field = value;
        }
    }

    /// <summary>Players read or watch something, and nothing goes on for them.</summary>
    public static bool HoldsPlayers => HasInstance && Instance.bPauseAllPlayerInput;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static GenericEventManager Events => GenericEventManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    /// <summary>Begins to listen to what the stage and its other players tell. Whenever the game starts over from its splash, a new one does.</summary>
    public void InitStageEvents()
    {
        this.HearAlways<bool, bool>(EventManager.ID.STAGE_RESTART, StageRqStart);
        this.HearAlways<EventManager.StageSkillAtkTargetParam>(EventManager.ID.STAGE_SKILL_ATK_TARGET, p => StageSkills.Hit(p));
        this.HearAlways<SceneObject, StageCtrlInsTruction>(EventManager.ID.STAGE_OBJ_CTRL, ObjCtrl);
        this.HearAlways<Vector3, int?>(EventManager.ID.STAGE_GENERATE_PVE_PLAYER, (place, only) => Fight.Now.Room.Generate(place, only));
        this.HearAlways<Vector3, int, bool>(EventManager.ID.STAGE_REGISTER_PVP_SPAWNPOS, (place, _, looksBack) => Fight.Now.Room.Register(place, looksBack));
        this.HearAlways(CB.NTBroadcastToRoom, OnNTSyncStageObj);
        this.HearAlways(CB.NTBroadcastToRoomIncludeSelf, message => RoomNews.HearBytes((message as NTBroadcastToRoomIncludeSelf?)?.GetByteActionArray() ?? []));
        this.HearAlways(CB.NTBroadcastBinaryToRoom, message => RoomNews.HearBytes((message as NTBroadcastBinaryToRoom?)?.GetByteActionArray() ?? []));
    }

    /// <summary>While a script holds the foes nobody is hurt: those who come meanwhile stand still, too, and shots that fly hit nothing and are silent.</summary>
    private static void ObjCtrl(SceneObject? target, StageCtrlInsTruction order)
    {
        bool frees = order.tStageCtrl == (int)STAGE_CTRL_EVENT.CTRL_UNLOCK_ALLENEMY;
        if (!frees && order.tStageCtrl != (int)STAGE_CTRL_EVENT.CTRL_LOCK_ALLENEMY) return;
        StageHelper.Instance.bEnemyActive = frees;
        if (frees && VarnoGameManager.Instance.IsGamePause) return;
        for (int i = Fight.Now.Bullets.Count - 1; i >= 0; i--) Fight.Now.Bullets[i].PauseUseSE(!frees);
    }

    // Among the members of a room.

    private static void Send(Kind kind, string text) => Room.BroadcastToRoom(string.Create(CultureInfo.InvariantCulture, $"{Prefix}{(int)kind},{text}"));
    private static void Send(Kind kind, float first, float second) => Send(kind, string.Create(CultureInfo.InvariantCulture, $"{first},{second}"));

    private void OnNTSyncStageObj(object? message)
    {
        if (message is not NTBroadcastToRoom { Action: { } text, Playerid: var speaker }) return;
        if (!text.StartsWith(Prefix, StringComparison.Ordinal)) StageUpdate.Running?.OnNTSyncStageObj(text, speaker ?? "");
        else if (text[Prefix.Length..].Split(',') is [var kind, var first, ..] parts && int.TryParse(kind, CultureInfo.InvariantCulture, out int number)) Hear((Kind)number, first, parts.Length > 2 ? parts[2] : "", speaker ?? "");
        else Log.Warn("a message of the room can't be read");
    }

    private void Hear(Kind kind, string first, string second, string speaker)
    {
        switch (kind)
        {
            case Kind.Starts when !StageUpdate.gbStageReady && !_isLoading:
                Events.NotifyEvent(EventManager.ID.STAGE_ALLOK);
                if (second == Long && !Room.IsPvp) StageUpdate.Running?.StartRoutine(CatchUp());
                break;
            case Kind.Time:
                Send(Kind.TimeBack, string.Create(CultureInfo.InvariantCulture, $"{first},{GameLogicUpdateManager.GameFrame}"));
                if (float.TryParse(second, CultureInfo.InvariantCulture, out float delay)) HostAvgDelayTime = Bounded(delay);
                break;
            case Kind.TimeBack when StageUpdate.bIsHost && float.TryParse(first, CultureInfo.InvariantCulture, out float sent):
                float way = ((float)GameTime.RealNow - sent) / 2;
                Measure(way);
                if (int.TryParse(second, CultureInfo.InvariantCulture, out int tick)) Send(Kind.Ticks, string.Create(CultureInfo.InvariantCulture, $"{speaker},{tick - GameLogicUpdateManager.GameFrame + (int)MathF.Round(way / GameLogicUpdateManager.m_fFrameLen)}"));
                break;
            case Kind.Ticks when first == Me && speaker == Room.sHostPlayerID && int.TryParse(second, CultureInfo.InvariantCulture, out int ahead): Fight.Now.HostClock.Hear(ahead); break;
            case Kind.NewHost: Room.SetHost(second); break;
            case Kind.Stands when speaker == Me && float.TryParse(first, CultureInfo.InvariantCulture, out float waited): Room.Kept = (waited, second); break;
            case Kind.Contact when int.TryParse(second, CultureInfo.InvariantCulture, out int how) && (first == speaker || (Contact)how == Contact.AsksBack): HearContact(first, (Contact)how); break;
            case Kind.AsksLoading: Send(Kind.Loading, $"{Me},{(_isLoading ? 0 : 1)}"); break;
            case Kind.Loading when second == "0": _isSomebodyLoading = true; break;
            case Kind.Loading: _ready.Add(speaker); break;
            case Kind.AsksStart when StageUpdate.bIsHost && StageUpdate.gbStageReady: Send(Kind.Starts, $"{Me},{Long}"); break;
        }
    }

    /// <summary>The room keeps how this player stands in a duel, and tells it to nobody but him.</summary>
    internal static void Keep(string state) => Send(Kind.Stands, state);

    // Who leads, and who is there.

    /// <summary>Everybody takes the second one as the host from now on.</summary>
    public void SendChangeHost(string before, string now) => Send(Kind.NewHost, $"{before},{now}");

    public void SendPlayerCheckConnect(string sPlayerID, int nPauseMode) => Send(Kind.Contact, string.Create(CultureInfo.InvariantCulture, $"{sPlayerID},{nPauseMode}"));
    /// <summary>Tells that this player is there.</summary>
    internal void TellAlive() => SendPlayerCheckConnect(Me, (int)Contact.Alive);
    internal void TellBack() => SendPlayerCheckConnect(Me, (int)Contact.Back);

    /// <summary>Somebody who counts as away and is heard again is asked, so that all take him for back.</summary>
    private void HearContact(string player, Contact how)
    {
        switch (how)
        {
            case Contact.Alive:
                Room.ResetCheckConnectTime(player);
                if (Room.CheckPlayerPause(player)) SendPlayerCheckConnect(player, (int)Contact.AsksBack);
                break;
            case Contact.Away or Contact.Back: Room.SetPlayerPause(player, how == Contact.Away); break;
            case Contact.AsksBack when player == Me: TellBack(); break;
        }
    }
}
