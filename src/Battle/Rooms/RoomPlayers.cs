namespace Varno.Battle;

/// <summary>The heroes of a battle with others: on every device one for each member of the room, built from what that member has brought.</summary>
public sealed class RoomPlayers
{
    /// <summary>They come in side by side.</summary>
    private const float Apart = 0.5f;

    private readonly HashSet<string> _building = [];
    /// <summary>Heroes that somebody who came back has to build, and how they stand.</summary>
    private readonly Dictionary<string, HeroState> _wanted = [];
    /// <summary>What players did before their heroes stood here.</summary>
    private readonly Dictionary<string, List<InputInfo>> _early = [];
    /// <summary>How they steer, as they have told since they came.</summary>
    private readonly Dictionary<string, Setting> _settings = [];
    /// <summary>How the local player's hero stood when his last game ended, until he is here.</summary>
    internal HeroState? Own { get; private set; }
    /// <summary>Where the teams begin, in their order.</summary>
    private readonly List<(Vector3 At, bool LooksBack)> _places = [];

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static GenericEventManager Events => GenericEventManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    private static Raw_MemberInfo? Member(string id) => Room.ListMemberInfo.Find(m => m.PlayerId == id);

    /// <summary>Everybody comes to a start point, one behind the other, or only one of them.</summary>
    public void Generate(Vector3 place, int? only)
    {
        if (only is null) _building.Clear();
        for (int i = 0; i < Room.ListMemberInfo.Count; i++)
            if (only is null || only == i) Build(Room.ListMemberInfo[i], only is null ? place - new Vector3(Apart * i, 0, 0) : place, false);
    }

    private static void Focus() => Events.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });

    private void Build(Raw_MemberInfo member, Vector3 at, bool looksBack, Action<VarnoCharacter>? done = null)
    {
        if (!_building.Add(member.PlayerId)) return;
        bool isOwn = member.PlayerId == Me, isFriend = Room.GetPlayerTeam(member.PlayerId) == Room.GetMainPlayerTeam();
        var builder = new SceneObject("PlayerBuilder").Add<PlayerBuilder>();
        builder.Transform.Position = at;
        (builder.CreateAtStart, builder.IsLocalPlayer, builder.uid) = (false, isOwn, member.PlayerId);
        builder.SetPBP = RoomGear.Of(member, looksBack);
        builder.CreatePlayer(built =>
        {
            var hero = (VarnoCharacter)built[0]!;
            if (!isOwn) TakeIn((VarnoNetCharacter)hero, isFriend || !Room.IsPvp);
            done?.Invoke(hero);
        });
        // Nobody waits for the keys of somebody who is away.
        if (!isOwn && !member.bInGame) GoOnWithout(member.PlayerId, hasLeft: true);
    }

    private void TakeIn(VarnoNetCharacter hero, bool isFriend)
    {
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        InputStorage.Instance.AddInputData(hero.UserID);
        if (!isFriend) hero.SceneObject.Layer = layers.PvpPlayerLayer;
        hero.TargetMask = isFriend ? layers.PlayerUseMask : layers.PvpPlayerUseMask;
        hero.PlayerSetting = _settings.GetValueOrDefault(hero.UserID) ?? hero.PlayerSetting;
        if (!_early.Remove(hero.UserID, out List<InputInfo>? records)) return;
        foreach (InputInfo record in records) hero.RecvNetworkRuntimeData(record);
    }

    /// <summary>Lets a player's hero stand as he does with the host. Whoever isn't here yet, or as somebody else, is built first.</summary>
    internal void Put(HeroState told)
    {
        // He stands as he did, and it's the host who may know less.
        if (told.Player == Me && told != Own && StageUpdate.Running is { HasWaitedForHim: true } stage)
        {
            if (StageUpdate.GetMainPlayerVC() is { Hp: > 0 })
            {
                stage.Events.IsDoubted = true;
                return;
            }
            if (Own is not null) (Own.Record, told) = (Math.Max(Own.Record, told.Record), Own);
        }
        InputInfo known = InputStorage.Instance.GetInputInfo(told.Player);
        // His own count never goes back: the others would take what follows for old.
        known.nRecordNO = told.Player == Me ? Math.Max(known.nRecordNO, told.Record) : told.Record;
        if (StageUpdate.GetPlayerByID(told.Player) is { } hero)
        {
            if (hero.CharacterID == told.Hero)
            {
                told.PutOn(hero);
                // He was far ahead when his line broke: nobody plays a hero whom he can't see.
                if (hero is { IsLocalPlayer: true, Hp: > 0 } && !LockRangeObj.IsSeen(hero.Controller)) Focus();
                return;
            }
            hero.PlayerDead(true);
        }
        _wanted[told.Player] = told;
        if (_building.Contains(told.Player) || Member(told.Player) is not { netSealBattleSettingInfo.CharacterList: { } team } member) return;
        member.nNowCharacterID = Math.Max(0, team.FindIndex(one => one.CharacterID == told.Hero));
        // It would fly to him through the whole stage while he is on his way.
        if (member.PlayerId == Me) StageUpdate.ShowPlace(told.Place);
        Build(member, told.Place, told.Side < 0, _ =>
        {
            if (member.PlayerId != Me) return;
            Focus();
            StageUpdate.Running?.Rejoin();
        });
    }

    /// <summary>Somebody comes who wasn't there when all others did.</summary>
    internal void Welcome(string player)
    {
        StageUpdate.Running?.StartRoutine(BuildToo());

        IEnumerator<Wait?> BuildToo()
        {
            // Until then he may still come with the others.
            VarnoCharacter? own;
            while ((own = StageUpdate.GetMainPlayerVC()) is null) yield return CoroutineDefine._waitForEndOfFrame;
            int index = Room.ListMemberInfo.FindIndex(m => m.PlayerId == player);
            if (index < 0 || StageUpdate.GetPlayerByID(player) is not null) yield break;
            if (Room.IsPvp) BuildAtPlace(index);
            else Build(Room.ListMemberInfo[index], own.vLastStandPt, false);
        }
    }

    /// <summary>A player's hero is being built.</summary>
    internal bool IsComing(string player) => _building.Contains(player);

    /// <summary>A hero stands.</summary>
    internal void Arrived(VarnoCharacter hero)
    {
        HeroState? own = hero.sPlayerID == Me ? Own : null;
        if (_building.Remove(hero.sPlayerID) && (_wanted.Remove(hero.sPlayerID, out HeroState? told) || (told = own) is not null))
        {
            // Whoever has begun his game anew has fallen before: that wins him no star.
            if (hero.sPlayerID == Me) StageUpdate.Running?.nReBornCount += Math.Max(0, told.Rises);
            Put(told);
        }
        if (hero.sPlayerID == Me) StageUpdate.Running?.SceneObject.Get<LockStep>()?.IsLate = false;
        if (own is null) return;
        Own = null;
        StageUpdate.Running?.Events.IsDoubted = true;
    }

    /// <summary>What only this player's own game knows of his hero, for the next one.</summary>
    internal void PassOwn(StateText state)
    {
        HeroState? now = !state.IsTold && StageUpdate.GetPlayerByID(Me) is { } hero ? HeroState.Of(hero) : null;
        // He is the only one who needs no word of how he steers.
        now?.Steers = null;
        string told = state.Pass(now is null ? "" : JsonHelper.Serialize(now));
        if (state.IsTold && JsonHelper.TryDeserialize(told, out HeroState? own) && own.Player == Me) Own = own;
    }

    /// <summary>Whoever has begun his game anew is built as he stood, and his rival, if nobody tells of him, where his team began. False if he has nothing to go by.</summary>
    internal bool ComeBack()
    {
        if (Own is null || _places.Count < 2) return false;
        for (int i = 0; i < Room.ListMemberInfo.Count; i++)
            if (StageUpdate.GetPlayerByID(Room.ListMemberInfo[i].PlayerId) is null) BuildAtPlace(i, hero =>
            {
                if (hero.sPlayerID == Me) Focus();
            });
        return true;
    }

    /// <summary>He has fallen, perhaps before he stands here.</summary>
    internal void Fell(string player)
    {
        if (_wanted.TryGetValue(player, out HeroState? told)) told.Health = 0;
        (StageUpdate.GetPlayerByID(player) as VarnoNetCharacter)?.DieFromServer();
    }

    /// <summary>What a player does in this tick.</summary>
    internal void Hear(string player, BinaryReader record)
    {
        if (StageUpdate.GetPlayerByID(player) is { } hero)
        {
            (hero as VarnoNetCharacter)?.RecvNetworkRuntimeData(record);
            return;
        }
        if (!_early.TryGetValue(player, out List<InputInfo>? records)) _early[player] = records = [];
        var next = new InputInfo();
        if (records.Count > 0) records[^1].CopyTo(next);
        next.CombineRuntimeDiff(record);
        records.Add(next);
        Events.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, player, false);
    }

    /// <summary>A player steers otherwise from now on.</summary>
    internal void Learn(string player, Setting setting)
    {
        _settings[player] = setting;
        if (StageUpdate.GetPlayerByID(player) is { } hero) hero.PlayerSetting = setting;
    }

    /// <summary>Whoever waits for a player's first keys goes on. Those of somebody who has left stay locked.</summary>
    internal void GoOnWithout(string player, bool hasLeft)
    {
        StageUpdate.Running?.StartRoutine(Call());

        IEnumerator<Wait?> Call()
        {
            while (Room.ListMemberInfo.Count > 0 && StageUpdate.GetPlayerByID(player) is null)
            {
                Events.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, player, hasLeft);
                yield return CoroutineDefine._waitForEndOfFrame;
            }
        }
    }

    // Players against each other.

    /// <summary>A team's place is known. When both are, everybody comes in.</summary>
    public void Register(Vector3 at, bool looksBack)
    {
        _places.Add((at, looksBack));
        if (Room.bIsReConnect || _places.Count != 2) return;
        for (int i = 0; i < Room.ListMemberInfo.Count; i++) BuildAtPlace(i);
    }

    private (Vector3 At, bool LooksBack)? PlaceOf(Raw_MemberInfo? member)
    {
        int team = member?.Team ?? 0;
        return (uint)team < (uint)_places.Count ? _places[team] : null;
    }

    private void BuildAtPlace(int index, Action<VarnoCharacter>? done = null)
    {
        Raw_MemberInfo member = Room.ListMemberInfo[index];
        // Both sides are as far from the middle.
        int before = Room.ListMemberInfo.Take(index).Count(m => m.Team == member.Team);
        if (PlaceOf(member) is not var (at, looksBack)) Log.Error($"the stage has no place for the team of {member.Nickname}");
        else Build(member, at + new Vector3((looksBack ? Apart : -Apart) * before, 0, 0), looksBack, done);
    }

    /// <summary>Somebody who has fallen rises by himself after a time. If his own game doesn't say so, this one helps a moment later.</summary>
    internal IEnumerator<Wait?> Rise(VarnoCharacter fallen, float after, float help)
    {
        if (fallen.sPlayerID != Me) after += help;
        for (; after > 0 && EngineObject.Exists(fallen) && fallen.Hp <= 0; after -= StageUpdate.Passed) yield return CoroutineDefine._waitForEndOfFrame;
        if (EngineObject.Exists(fallen) && fallen.Hp <= 0 && StageUpdate.Running is { IsEnd: false }) RebornPlayer(fallen);
    }

    /// <summary>Whoever has fallen comes back where his team began.</summary>
    public void RebornPlayer(VarnoCharacter hero)
    {
        if (hero.IsAlive() || PlaceOf(Member(hero.sPlayerID)) is null) return;
        StageUpdate.Tell(StageWord.Reborn, FormattableString.Invariant($"{hero.sPlayerID},2,0,{hero.GetNowRecordNO()}"), evenAsGuest: true);
        Raise(hero.sPlayerID);
    }

    /// <summary>Between players he rises where his team began, and otherwise where he lies.</summary>
    internal void Raise(string player)
    {
        // He lay there when the host told of him, and is still being built.
        if (_wanted.GetValueOrDefault(player) is { Health: < 1 }) _wanted.Remove(player);
        if (PlaceOf(Member(player)) is not var (place, looksBack))
        {
            Events.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, player, false, 0f, 0f);
            return;
        }
        Hit2D ground = Street.Below(place, float.PositiveInfinity);
        Vector2 at = ground.Found ? ground.Point : new(place.X, place.Y);
        // He looks at his rivals again, wherever he ran to before he fell.
        if (StageUpdate.GetPlayerByID(player) is { Hp: < 1 } hero) hero.direction = looksBack ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        Events.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, player, true, at.X, at.Y);
    }

    /// <summary>The next of a player's heroes takes over from the one who has fallen.</summary>
    public void ChangeNextCharacter(string player)
    {
        int index = Room.ListMemberInfo.FindIndex(m => m.PlayerId == player);
        if (index < 0 || StageUpdate.GetPlayerByID(player) is not null || _building.Contains(player)) return;
        _early.Remove(player);
        StageSyncManager.Instance.bIgnoreReadyGo = true;
        Room.ListMemberInfo[index].nNowCharacterID++;
        BuildAtPlace(index, hero =>
        {
            if (player != Me) return;
            Focus();
            StageUpdate.Running?.Locks.CloseAgain(hero);
        });
    }
}
