using System.Globalization;
using Varno.Battle;
using Varno.Desktop;
using Varno.Game.Rooms;
using Varno.Game.Stages;
using Varno.Screens.Home;
using Varno.Screens.Rooms;
using Varno.Screens.Sparring;
using Varno.Screens.Stages;

namespace Varno.Content.Tests;

/// <summary>Real games on the real servers: the one that the test plays, and a guest's, or several. They meet as players do.</summary>
public abstract class SharedGame : ServedGame
{
    protected const int Shared = 50011, Courtyard = 900011, Garden = 900031, Party = 900041, Season = 900001;

    /// <summary>The other games. Most tests have one.</summary>
    private protected List<Guest> Others { get; } = [];
    private protected Guest? Other => Others.FirstOrDefault();
    /// <summary>Between both games and the battle server.</summary>
    private protected SlowLines Lines { get; private set; } = null!;

    protected static VarnoMatchManager Match => VarnoMatchManager.Instance;

    /// <summary>Frames in all games until something holds.</summary>
    protected void Both(Func<bool> done, float within = 60)
    {
        for (float left = within; !done(); left -= 1 / 60f)
        {
            if (left < 0) throw new TimeoutException($"it did not happen within {within} s of game time\nhere, with {UIManager.Instance.LastUI?.SceneObject.Name} on top: {FightState.Now()}\n{string.Join('\n', Said.TakeLast(40))}\n{string.Join('\n', Others.Select(one => $"there: {one.Now}\n{one.Said}"))}");
            Step();
        }
    }

    /// <summary>One frame in all games, at the same time.</summary>
    protected void Step()
    {
        Others.Where(one => !one.IsGone).Aggregate<Guest, Action>(() => EngineFixture.Frames(), (rest, one) => () => one.Frame(rest))();
        Lines?.Carry();
    }

    /// <summary>This game goes on, and all others stand still.</summary>
    protected void Frames(int count = 1)
    {
        for (int i = 0; i < count; i++)
        {
            EngineFixture.Frames();
            Lines?.Carry();
        }
    }

    /// <summary>The guest's game goes on, and this one stands still.</summary>
    protected void LetGuestGoOn(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            Other!.Frames(1);
            Lines.Carry();
        }
    }

    /// <summary>This game goes on alone until something holds.</summary>
    protected new void Until(Func<bool> done, float within = 30) => EngineFixture.Until(() =>
    {
        Lines?.Carry();
        return done();
    }, within);

    /// <summary>The guest does what lines of a tour say.</summary>
    protected void Do(params ReadOnlySpan<string> lines) => Do(0, lines);

    /// <summary>One of several guests does it.</summary>
    protected void Do(int who, params ReadOnlySpan<string> lines)
    {
        foreach (string line in lines)
        {
            Others[who].Say(line);
            Both(() => Others[who].Now.Task == "idle", 200);
        }
    }

    /// <summary>All guests do it at the same time.</summary>
    protected void DoAll(params ReadOnlySpan<string> lines)
    {
        foreach (string line in lines)
        {
            foreach (Guest one in Others) one.Say(line);
            Both(() => Others.TrueForAll(one => one.Now.Task == "idle"), 200);
        }
    }

    /// <summary>Brings both home, in a world where these stages are open to everybody.</summary>
    /// <param name="more">Changes other tables of that content.</param>
    protected void Begin(Action<Dictionary<int, STAGE_TABLE>>? change = null, Action<string>? more = null)
    {
        string content = CopyContent("content");
        more?.Invoke(content);
        ChangedDesign.Write(content, stages =>
        {
            foreach (int stage in new[] { Shared, Courtyard, Garden, Party, Season }) (stages[stage].n_RANK, stages[stage].s_PRE) = (1, "");
            change?.Invoke(stages);
        });
        StartServers(content);
        Lines = new(Servers.BattlePort);
        Servers.BattlePort = Lines.Port;
        Boot();
        UntilTitle();
        Login();
        Come();
        Match.UseListedServer();
    }

    /// <summary>The guest starts his game, or starts it anew.</summary>
    protected void Come()
    {
        Other?.Leave();
        Restart();
        Do("see PlayerBtn within 200");
    }

    /// <summary>More guests start their games, until there are so many.</summary>
    protected void Come(int count)
    {
        while (Others.Count < count) Restart(Others.Count);
        DoAll("see PlayerBtn within 200");
    }

    /// <summary>A guest's game begins, for the first time or after it has ended.</summary>
    protected void Restart(int who = 0)
    {
        var game = new Guest(Servers.Address, ProfileOf(who));
        if (who == Others.Count) Others.Add(game);
        else Others[who] = game;
    }

    private string ProfileOf(int who) => $"{Folder}-guest{who}";

    /// <summary>Both gather in a room for a stage, and go into it.</summary>
    protected void Meet(int stage = Shared, bool guestLeads = false)
    {
        Begin();
        Gather(stage, guestLeads);
        BeginTogether(guestLeads);
    }

    /// <summary>Both gather in a room for a stage, and its owner begins.</summary>
    protected void Gather(int stage = Shared, bool guestLeads = false)
    {
        if (guestLeads) Follow();
        else if (stage == Shared) Invite();
        else Challenge(stage);
    }

    protected void BeginTogether(bool guestLeads = false) =>
        Both(() => Fight.Now.Players.Count == 2 && Fight.Now.Players.TrueForAll(p => !p.LockInput) && Other!.Now.State.StartsWith(guestLeads ? "host" : "guest", StringComparison.Ordinal) && Other.Now.State.Count(c => c == '@') >= 2);

    private void Invite()
    {
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[Shared];
        Match.MatchServerLogin(() => Match.CreateCoopRoom(stage, true, "1,", "Come in", 2, answer => Match.OnCreateRoomMainUI(answer, stage, null)), autoSealBattleSetting: true);
        Both(() => UI.IsOpen(RoomScreens.CoopRoom) && Match.ListMemberInfo.Count == 1);
        Do("open UI_CoopStageSelectUI", "click RoomsBtn", "read Come in", "click JoinBtn", "see UI_CoopRoomMain", "wait 1", "click MemberBtn");
        Both(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
        ((RoomUI)UI.Find(RoomScreens.CoopRoom)!).OnClickBtnStart();
    }

    private void Challenge(int yard)
    {
        UI.Open(FriendPVPCreateRoom.Id, dialog =>
        {
            dialog.Setup(Data.STAGE_TABLE_DICT[yard]);
            dialog.OnClickBtnCreateRoom();
        });
        Both(() => UI.IsOpen(RoomScreens.FriendRoom) && Match.ListMemberInfo.Count == 1);
        var room = (FriendPVPRoomMain)UI.Find(RoomScreens.FriendRoom)!;
        Do($"open UI_FriendBattle {yard}", "click inputCode", $"type {room.InviteCode.ToLowerInvariant()}", "click ConfirmBtn", "see UI_FriendPVPRoomMain", "wait 1", "click MemberBtn");
        Both(() => Match.ListMemberInfo is [_, { bPrepared: true }]);
        room.OnClickBtnStart();
    }

    /// <summary>The guest opens a room for the shared stage, and waits there. Returns its id.</summary>
    protected string LetGuestOpen()
    {
        Do("open UI_CoopStageSelectUI", "click CreateBtn", "see UI_CreateRoom", "click ConfirmBtn", "see UI_CoopRoomMain");
        string room = "";
        SignalDispatcher.Instance.AddHandler(CM.RSPVEPrepareRoomList, list => room = ((RSPVEPrepareRoomList)list!).Roomid(0), isOnce: true);
        Match.MatchServerLogin(() => Match.SearchCoopRoomList(Data.STAGE_TABLE_DICT[Shared]));
        Both(() => room != "");
        return room;
    }

    private void Follow()
    {
        RoomDoor.Instance.Enter(LetGuestOpen(), null);
        Both(() => UI.Find(RoomScreens.CoopRoom) is VarnoUIBase { IsLock: false } && Match.ListMemberInfo.Count == 2);
        ((RoomUI)UI.Find(RoomScreens.CoopRoom)!).OnClickBtnPrepare();
        Do("wait 1", "click MasterBtn");
    }

    /// <summary>Both get the three heroes whom the season asks for. A new start tells the guest of them.</summary>
    protected void BringTeams()
    {
        foreach (int hero in new[] { 2, 3 })
        {
            Give(RewardType.Character, hero);
            Servers.Give(Other!.Now.State.Split(' ')[2], RewardType.Character, hero, 1);
        }
        Come();
    }

    /// <summary>Both look for a rival of the season, and find each other. The guest looks first, and leads.</summary>
    protected void MeetForSeason(bool isAgain = false)
    {
        VarnoBattleServerManager season = VarnoBattleServerManager.Instance;
        season.ReadSeasonTeam();
        for (int place = 0; place < 3; place++) season.SetSeasonHero(place, place + 1);
        UI.Open(RoomScreens.Season, null);
        Do("open UI_Qualifing", "click FightBtn", "see UI_GoCheck", "wait 2");
        // The team is chosen once.
        if (!isAgain) Do("point 1260 511 down", "point 1260 511", "wait 1", "point 1419 511 down", "point 1419 511", "wait 1");
        Do("click GoBtn", "see UI_PvpMatch");
        ((QualifyingUI)UI.Find(RoomScreens.Season)!).OnPreparing();
        Both(() => UI.Find(StageScreens.GoCheck) is VarnoUIBase { IsLock: false });
        ((GoCheckUI)UI.Find(StageScreens.GoCheck)!).OnGoBattle();
        if (isAgain)
        {
            // A new day begins just as they have met.
            Both(() => Scenes.FindFirst<LoadingUI>() is { HidesAll: true });
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.CHANGE_DAY);
        }
        Both(() => Fight.Now.Players.Count == 2 && Fight.Now.Players.TrueForAll(p => !p.LockInput));
    }

    /// <summary>The guest shoots from near enough, and nobody shoots back.</summary>
    protected void LetGuestWin(float from)
    {
        Do(FormattableString.Invariant($"put {from} 3"), "hold A");
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 170);
        Do("release A", "read Won", "wait 4");
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Lost");
    }

    /// <summary>The same the other way round.</summary>
    protected void LetHostWin()
    {
        VarnoCharacter hero = StageUpdate.GetMainPlayerVC()!;
        float rival = StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X;
        hero.Controller.SetLogicPosition(new(new Vector3(rival - 3, 3, 0)));
        if (hero.direction < 0) Press("Right");
        Keyboard.Feed("A", true);
        Both(() => UI.IsOpen(RoomScreens.DuelResult), 170);
        Keyboard.Feed("A", false);
        Do("read Lost", "wait 4");
        Assert.Contains(Scenes.FindAll<Text>(), text => text.IsWorking && text.Value == "Won");

        void Press(string key)
        {
            Keyboard.Feed(key, true);
            PlayOn(.1f);
            Keyboard.Feed(key, false);
        }
    }

    protected static string Host => GameServerService.Instance.PlayerIdentify;
    protected static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    protected static string Guest => Room.ListMemberInfo.Find(m => m.PlayerId != Host)!.PlayerId;
    protected bool GuestLeads => Other!.Now.State.StartsWith("host", StringComparison.Ordinal);

    /// <summary>Both fight on together.</summary>
    protected void AssertTogether()
    {
        Both(IsTogether, 40);
        AssertAlike();
        string before = FightState.Now();
        // Duels have walls at both ends.
        string key = Room.IsPvp && StageUpdate.GetPlayerByID(Guest)!.Transform.Position.X > 15 ? "Left" : "Right";
        Do("hold " + key);
        Both(() => IsTogether() && FightState.Now() != before, 20);
        Do("release " + key);
        AssertAlike();
    }

    protected bool IsTogether() => FightState.Now().Split(' ') is ["host" or "guest", _, var here, ..] && here.Contains('@') && Other!.Now.State.Split(' ') is ["host" or "guest", _, var there, ..] && there.Contains('@');

    /// <summary>The guest has ended his game, and is back in the battle.</summary>
    protected void Return()
    {
        Restart();
        Both(IsTogether, 200);
    }

    protected void PlayOn(float seconds)
    {
        for (int i = 0; i < seconds * 60; i++) Step();
    }

    /// <summary>Whatever still moves, both come to the same battle again.</summary>
    protected void AssertAlike()
    {
        PlayOn(1);
        Both(() => FightState.Now() is var here && Other!.Now.State is var there && here[here.IndexOf(' ')..] == there[there.IndexOf(' ')..], 15);
    }

    /// <summary>The fight goes on, and both see the same fighters and nobody else, with the same health, at most a step away. Whose game decides where somebody is sees him there a moment sooner: a player's own, and for foes the one that leads.</summary>
    protected void AssertSameFight()
    {
        const int Tries = 8, Moment = 2 * 60;
        string here = "", there = "", missing = "";
        for (int i = 0; i < Tries; i++)
        {
            (here, there) = (FightState.Now(), Other!.Now.State);
            List<Fighter> first = First(), wanted = [.. first];
            for (int frame = 0; frame < Moment; frame++)
            {
                List<Fighter> later = [.. Fighters(FightState.Now()).Where(one => !IsFirstHere(one.Id)), .. Fighters(Other.Now.State).Where(one => IsFirstHere(one.Id))];
                wanted.RemoveAll(one => later.Exists(other => one.Id == other.Id && one.Health == other.Health && Vector2.Distance(one.At, other.At) < 1));
                string[] strangers = [.. Ids(later).Except(Ids(first)).Except(Ids(First()))];
                if (wanted.Count == 0 && strangers.Length == 0) return;
                missing = $"{string.Join(", ", wanted)}; seen only by the other: {string.Join(", ", strangers)}";
                Step();
            }
        }
        Assert.Fail($"here: {here}\nthere: {there}\nnever seen by the other in {Moment / 60} s: {missing}");

        static bool IsFirstHere(string id) => id == Host || id != Guest && StageUpdate.bIsHost;
        List<Fighter> First() => [.. Fighters(FightState.Now()).Where(one => IsFirstHere(one.Id)), .. Fighters(Other!.Now.State).Where(one => !IsFirstHere(one.Id))];
        static IEnumerable<string> Ids(List<Fighter> fighters) => fighters.Select(fighter => fighter.Id);
    }

    private readonly record struct Fighter(string Id, string Health, Vector2 At);

    private static List<Fighter> Fighters(string state) => [.. state.Split(' ').Where(word => word.Contains('@', StringComparison.Ordinal)).Select(word =>
    {
        string[] parts = word.Split(':', '@', ',');
        return new Fighter(parts[0], parts[1], new(float.Parse(parts[2], CultureInfo.InvariantCulture), float.Parse(parts[3], CultureInfo.InvariantCulture)));
    })];

    /// <summary>Nobody rises on this evening: that would be one more page to close.</summary>
    protected void Practise()
    {
        int practice = Data.EXP_TABLE_DICT[60].n_TOTAL_RANKEXP;
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, practice);
        Servers.Give(Other!.Now.State.Split(' ')[2], RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, practice);
    }

    /// <summary>The host leaves the result of a stage. The first click only hurries one that still counts up.</summary>
    protected static void LeaveResult(Action passes)
    {
        for (int tries = 60 * 60; VarnoSceneManager.Instance.NowScene != VarnoSceneManager.SCENE_NAME_HOMETOP; tries--)
        {
            Assert.True(tries > 0);
            (UI.Find(StageScreens.Reward) as StageRewardUI)?.GoToHome();
            passes();
        }
    }

    protected void EndDuel()
    {
        ((PvpEndUI)UI.Find(RoomScreens.DuelResult)!).OnClickCloseBtn();
        Do("click LeaveBtn", "gone UI_PvpEnd");
        GoHome();
    }

    /// <summary>Both are at home, with nothing open, and nothing of the last battle is left.</summary>
    protected void GoHome()
    {
        Both(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && UI.IsOpen(HometopUI.Id), 60);
        Both(() => Other!.Now.State.EndsWith("free", StringComparison.Ordinal) && !FightState.Owes, 30);
        PlayOn(1);
        UIManager.Instance.BackToHometop(true, true);
        Do("home");
        PlayOn(1);
    }

    public override void Dispose()
    {
        foreach (Guest one in Others) one.Leave();
        Lines?.Dispose();
        base.Dispose();
        for (int who = 0; who < Others.Count; who++)
            if (Directory.Exists(ProfileOf(who))) Directory.Delete(ProfileOf(who), recursive: true);
    }
}
