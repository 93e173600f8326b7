using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// How a whole battle stands: everything in it that moves, lives, lies there or counts. The host writes it down for somebody who was away, or who has loaded slowly; there it is taken over.
/// </summary>
public sealed class BattleState(StageUpdate stage)
{
    private const string Called = "called", Hud = "hud";

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;

    /// <summary>All parts, in the order in which they need each other: the stage's things bring foes, foes call others, and ranges close around heroes.</summary>
    private IEnumerable<(string Name, Action<StateText> Pass)> Parts()
    {
        foreach ((string id, StageSLBase thing) in Fight.Now.Things)
            if (EngineObject.Exists(thing)) yield return (id, thing.Pass);
        yield return (Called, PassCalled);
        yield return ("items", PassItems);
        foreach ((string, Action<StateText>) result in Results()) yield return result;
        yield return ("heroes", PassHeroes);
        yield return ("stage", stage.Pass);
        if (BattleInfoUI.Instance is { } hud) yield return (Hud, hud.Pass);
        if (UI.Find(RoomScreens.DuelBar) is PvpBarUI bar) yield return ("duel", bar.Pass);
    }

    /// <summary>What is still needed when the battle is over: how long it took, and how everybody has fought.</summary>
    private IEnumerable<(string Name, Action<StateText> Pass)> Results()
    {
        yield return ("time", stage.PassTime);
        yield return ("members", PassMembers);
        if (Room.IsSeason) yield return ("season", PassSeason);
    }

    /// <summary>Nobody tells any more how each hero stands, but whoever has begun his game anew has fallen before.</summary>
    private IEnumerable<(string Name, Action<StateText> Pass)> End() => Results().Append(("rises", PassRises));

    /// <summary>What a player knows of a duel without his rival.</summary>
    private IEnumerable<(string Name, Action<StateText> Pass)> Own()
    {
        yield return ("time", stage.PassTime);
        yield return ("defeats", state => Room.OnSetSeasonKillCount(state.Pass(Room.SeasonKillCount), state.Pass(Room.SeasonBeKilledCount)));
        yield return ("own", Fight.Now.Room.PassOwn);
        if (BattleInfoUI.Instance is { } hud) yield return (Hud, hud.Pass);
        if (UI.Find(RoomScreens.DuelBar) is PvpBarUI bar) yield return ("duel", bar.Pass);
    }

    public string WriteOwn() => Write(Own());
    public void ReadOwn(string text) => Read(text, Own());

    /// <param name="isOver">The results alone.</param>
    public string Write(bool isOver) => Write(isOver ? End() : Parts());

    /// <summary>How those stand whom foes have called and a player has named, as far as they are there.</summary>
    public static string WriteCalled(string named) => Write([(Called, state => PassNamed(state, named))]);

    private static string Write(IEnumerable<(string Name, Action<StateText> Pass)> parts)
    {
        var all = new StateText();
        foreach ((string name, Action<StateText> pass) in parts)
        {
            var state = new StateText();
            try { pass(state); }
            catch (Exception e)
            {
                // Without this part the others still help.
                Log.Error($"how {name} stands can't be told", e);
                continue;
            }
            all.Pass(name);
            all.Pass(state.ToString());
        }
        return all.ToString();
    }

    /// <param name="isOver">The results alone.</param>
    public void Read(string text, bool isOver) => Read(text, isOver ? End() : Parts());

    /// <inheritdoc cref="WriteCalled"/>
    public void ReadCalled(string text) => Read(text, [(Called, static state => PassNamed(state, ""))]);

    /// <summary>Takes over each part for itself: one that doesn't fit spoils no other.</summary>
    private void Read(string text, IEnumerable<(string Name, Action<StateText> Pass)> expected)
    {
        var all = new StateText(text);
        Dictionary<string, Action<StateText>> parts = expected.ToDictionary(part => part.Name, part => part.Pass);
        while (!all.IsOver)
        {
            string name = "";
            try
            {
                (name, var state) = (all.Pass(""), new StateText(all.Pass("")));
                // Time and flags have stood still with him.
                if (name == Hud && stage.HasWaitedForHim) continue;
                if (!parts.TryGetValue(name, out Action<StateText>? pass)) throw new FormatException("there is no such part here");
                pass(state);
                if (!state.IsOver) throw new FormatException("the host tells more of it");
            }
            catch (Exception e) { stage.Reject($"how {name} stands", e); }
        }
    }

    /// <summary>Foes that others have called. Each carries the number of who called it before its own.</summary>
    public static IEnumerable<EnemyControllerBase> AllCalled => Fight.Now.Foes.Select(entry => entry.mEnemy).OfType<EnemyControllerBase>().Where(foe => foe.IsAlive() && foe.sNetSerialID.Contains('.'));

    public static void PassCalled(StateText state) => PassCalled(state, null);

    /// <summary>Whoever is told of and isn't here comes, and whoever isn't told of goes.</summary>
    /// <param name="named">Only these: all others go on with what they do, and so do those of them who are here. None for all.</param>
    private static void PassCalled(StateText state, HashSet<string>? named)
    {
        List<EnemyControllerBase> here = [.. AllCalled.Where(foe => named?.Contains(NameOf(foe)) != false)];
        for (int i = 0, count = state.Count(here.Count); i < count; i++)
        {
            if (!state.IsTold)
            {
                var own = new StateText();
                here[i].Pass(own);
                state.Pass(here[i].sNetSerialID);
                state.Pass(here[i].EnemyID);
                state.Pass(own.ToString());
                continue;
            }
            (string id, int row, var how) = (state.Pass(""), state.Pass(0), new StateText(state.Pass("")));
            EnemyControllerBase? foe = here.Find(one => one.sNetSerialID == id && one.EnemyID == row);
            if (foe is not null) here.Remove(foe);
            if (named is not null && (foe is not null || !named.Contains($"{id}:{row}"))) continue;
            (foe ?? Call(id, row) ?? throw new FormatException($"{id} can't come here")).Pass(how);
            if (!how.IsOver) throw new FormatException($"the host tells more of {id}");
        }
        if (!state.IsTold) return;
        here.ForEach(gone => gone.Kill());
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes.ToArray()) entry.mEnemy?.Recognise();
    }

    /// <summary>A called foe and its row, as players name them to each other.</summary>
    internal static string NameOf(EnemyControllerBase foe) => string.Create(CultureInfo.InvariantCulture, $"{foe.sNetSerialID}:{foe.EnemyID}");

    /// <summary>The answer says whom it is about: others may have come since the question.</summary>
    private static void PassNamed(StateText state, string names) => PassCalled(state, [.. state.Pass(names).Split(' ')]);

    private static EnemyControllerBase? Call(string id, int row)
    {
        if (!Data.MOB_TABLE_DICT.TryGetValue(row, out MOB_TABLE? mob) || StageUpdate.StageSpawnEnemyByMob(mob, id) is not { } foe) return null;
        foe.SetActive(true);
        (StageUpdate.GetSOBByNetSerialID(id[..id.LastIndexOf('.')]) as EnemyControllerBase)?.Adopt(foe);
        return foe;
    }

    private static void PassItems(StateText state)
    {
        DroppedItem[] here = Scenes.FindAll<DroppedItem>();
        int count = state.Count(here.Length);
        if (state.IsTold)
            foreach (DroppedItem old in here) EngineObject.Remove(old.SceneObject);
        for (int i = 0; i < count; i++)
        {
            int kind = state.Pass(state.IsTold ? 0 : here[i].Skill);
            ((state.IsTold ? StageItems.Put(kind, default) : here[i]) ?? throw new FormatException($"there is no item {kind}")).Pass(state);
        }
    }

    private void PassMembers(StateText state)
    {
        int count = state.Count(Room.ListMemberInfo.Count);
        for (int i = 0; i < count; i++)
        {
            string id = state.Pass(state.IsTold ? "" : Room.ListMemberInfo[i].PlayerId);
            Raw_MemberInfo member = Room.ListMemberInfo.Find(m => m.PlayerId == id) ?? new(id, "", 0, null);
            (member.nKillNum, int beaten, int hero, member.nALLDMG) = (state.Pass(member.nKillNum), state.Pass(member.nKillEnemyNum), state.Pass(member.nNowCharacterID), state.Pass(member.nALLDMG));
            // Which of his heroes fights he knows himself: nobody else makes him skip one.
            if (id != GameServerService.Instance.PlayerIdentify || !stage.HasWaitedForHim || StageUpdate.GetMainPlayerVC() is null) member.nNowCharacterID = Math.Max(0, hero);
            // A foe whom both have shot at has fallen to each of them in his own game.
            member.nKillEnemyNum = id == GameServerService.Instance.PlayerIdentify ? Math.Max(beaten, member.nKillEnemyNum) : beaten;
            member.nHealth = Math.Clamp(state.Pass(state.IsTold ? 0 : HealthOf(id)), 0, 100);
        }
    }

    /// <summary>Whoever lies there gets up once more. Who has a hero has counted himself; his first arrival counts, too.</summary>
    private void PassRises(StateText state)
    {
        int count = state.Count(Room.ListMemberInfo.Count);
        for (int i = 0; i < count; i++)
        {
            string id = state.Pass(state.IsTold ? "" : Room.ListMemberInfo[i].PlayerId);
            int rises = state.Pass(!state.IsTold && StageUpdate.GetPlayerByID(id) is { } hero ? hero.Death.Rises + (hero.Hp > 0 ? 0 : 1) : 0);
            if (state.IsTold && id == GameServerService.Instance.PlayerIdentify && StageUpdate.GetMainPlayerVC() is null) stage.nReBornCount = 1 + Math.Max(0, rises);
        }
    }

    private static int HealthOf(string player) => StageUpdate.GetPlayerByID(player) is { MaxHp: > 0 } hero ? (int)MathF.Round(100f * hero.Hp / hero.MaxHp) : 0;

    /// <summary>Whoever has seen the end himself counts by himself: nobody else takes points from him.</summary>
    private void PassSeason(StateText state)
    {
        string told = state.Pass(state.IsTold ? "" : Room.WriteSeason());
        if (state.IsTold && !stage.IsEnd) Room.ReadSeason(told, stage.HasWaitedForHim ? Room.SeasonBeKilledCount : int.MaxValue);
    }

    private static void PassHeroes(StateText state)
    {
        int count = state.Count(Fight.Now.Players.Count);
        for (int i = 0; i < count; i++)
        {
            string told = state.Pass(state.IsTold ? "" : JsonHelper.Serialize(HeroState.Of(Fight.Now.Players[i])));
            if (state.IsTold && JsonHelper.TryDeserialize(told, out HeroState? hero)) Fight.Now.Room.Put(hero);
        }
    }
}
