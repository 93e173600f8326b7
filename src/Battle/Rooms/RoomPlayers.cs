namespace Varno.Battle;

/// <summary>The heroes of a battle with others: on every device one for each member of the room, built from what that member has brought.</summary>
public sealed class RoomPlayers
{
    private enum Mode { Everybody, Again, One }

    /// <summary>They come in side by side.</summary>
    private const float Apart = 0.5f;
    private const int StageEvents = 3, Reborn = 3;

    private readonly HashSet<string> _building = [];
    /// <summary>Heroes that somebody who came back has to build, and how they stand.</summary>
    private readonly List<EventManager.StageGeneratePlayer> _wanted = [];
    /// <summary>What players did before their heroes stood here.</summary>
    private readonly Dictionary<string, List<InputInfo>> _early = [];
    /// <summary>Where the teams begin, in their order.</summary>
    private readonly List<(Vector3 At, bool LooksBack)> _places = [];

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static GenericEventManager Events => GenericEventManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;

    private static Raw_MemberInfo? Member(string id) => Room.ListMemberInfo.Find(m => m.PlayerId == id);

    /// <summary>Whom a start point or somebody's way back asks for.</summary>
    public void Generate(EventManager.StageGeneratePlayer wanted)
    {
        List<Raw_MemberInfo> members = Room.ListMemberInfo;
        switch ((Mode)wanted.nMode)
        {
            case Mode.Everybody:
                _building.Clear();
                for (int i = 0; i < members.Count; i++) Build(members[i], wanted.vPos - new Vector3(Apart * i, 0, 0), false);
                break;
            case Mode.One when wanted.nID < members.Count: Build(members[wanted.nID], wanted.vPos, false); break;
            case Mode.Again:
                _wanted.Add(wanted);
                if (_building.Contains(wanted.sPlayerID) || Member(wanted.sPlayerID) is not { } member) break;
                int which = member.netSealBattleSettingInfo!.CharacterList.FindIndex(hero => hero.CharacterID == wanted.nCharacterID);
                member.nNowCharacterID = which < 0 ? member.netSealBattleSettingInfo.CharacterList.Count - 1 : which;
                Build(member, wanted.vPos, wanted.bLookDir, built =>
                {
                    if (member.PlayerId != Me) return;
                    Focus();
                    StageUpdate.Running?.Rejoin();
                });
                break;
        }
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
    }

    private void TakeIn(VarnoNetCharacter hero, bool isFriend)
    {
        VarnoLayerManager layers = VarnoLayerManager.Instance;
        InputStorage.Instance.AddInputData(hero.UserID);
        if (!isFriend) hero.SceneObject.Layer = layers.PvpPlayerLayer;
        hero.TargetMask = isFriend ? layers.PlayerUseMask : layers.PvpPlayerUseMask;
        if (!_early.Remove(hero.UserID, out List<InputInfo>? records)) return;
        foreach (InputInfo record in records) hero.RecvNetworkRuntimeData(record);
    }

    /// <summary>A hero stands. Somebody who comes back is put where he was, or gets the hero whom he really plays.</summary>
    internal void Arrived(VarnoCharacter hero)
    {
        if (!_building.Remove(hero.sPlayerID) || _wanted.FindLast(w => w.sPlayerID == hero.sPlayerID) is not { } wanted) return;
        _wanted.RemoveAll(w => w.sPlayerID == hero.sPlayerID);
        if (wanted.nCharacterID == 0 || wanted.nCharacterID == hero.CharacterID)
        {
            PutBack(hero, wanted);
            return;
        }
        _early.Remove(hero.sPlayerID);
        hero.PlayerDead(true);
        Generate(wanted);
    }

    private static void PutBack(VarnoCharacter hero, EventManager.StageGeneratePlayer state)
    {
        hero.Controller.SetLogicPosition(new(state.vPos));
        hero.vLastMovePt = state.vPos;
        if (hero.WeaponCurrent != state.WeaponCurrent) hero.PlayerPressSelect();
        (hero as VarnoNetCharacter)?.ClearCommandQueue();
        hero.selfBuffManager.AddMeasure(state.nMeasureNow - hero.selfBuffManager.nMeasureNow, false);
        if (state.bUsePassiveskill != hero.tRefPassiveskill!.bUsePassiveskill) hero.PlayerPressChip();
        if (state.nHP < 1)
        {
            hero.RemovePlayerObjInfoBar();
            hero.NullHurtAction();
        }
        hero.TakeHealth(Math.Min(state.nHP, hero.MaxHp), state.HealHp, state.DmgHp);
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
        if (PlaceOf(member) is not var (at, looksBack)) Log.Error($"the stage has no place for the team of {member.Nickname}");
        else Build(member, at - new Vector3(Apart * index, 0, 0), looksBack, done);
    }

    /// <summary>Whoever has fallen comes back where his team began.</summary>
    public void RebornPlayer(VarnoCharacter hero)
    {
        if (hero.IsAlive() || PlaceOf(Member(hero.sPlayerID)) is not var (place, _)) return;
        Hit2D ground = Physics2D.Ray(new(place.X, place.Y), -Vector2.UnitY, float.PositiveInfinity, Layers.Mask("Block", "SemiBlock"));
        Vector2 at = ground.Found ? ground.Point : new(place.X, place.Y);
        string text = FormattableString.Invariant($"{hero.sPlayerID},2,0,{at.X},{at.Y},{hero.GetNowRecordNO()}");
        StageUpdate.SyncStageObj(StageEvents, Reborn, text, true);
        Events.NotifyEvent(EventManager.ID.STAGE_CONTINUE_PLATER, hero.sPlayerID, true, at.X, at.Y);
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
            StageUpdate.Running?.Locks.CloseAgain(hero, here: true);
        });
    }
}
