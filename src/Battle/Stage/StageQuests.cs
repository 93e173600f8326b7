namespace Varno.Battle;

/// <summary>What a stage can ask for beside its end.</summary>
public enum STAGE_QUEST_TYPE { QUEST_NONE, QUEST_KILLENEMY_CALLEVENT, QUEST_EVENTID_COUNT, QUEST_CHECK_BUFF, QUEST_CHECK_OBJALIVE, QUEST_CAMPAIGN_SCORE, QUEST_MKILLENEMY_CALLEVENT }

/// <summary>What a stage asks for beside its end: so many foes, calls, points or buffs. Whatever is reached calls an event.</summary>
public sealed class StageQuests : ICatchesUp
{
    /// <summary>Its numbers come in threes, what is meant, how many, and how many there are; the last one is the event to call.</summary>
    private sealed record Quest(int Id, STAGE_QUEST_TYPE Kind, int[] Numbers)
    {
        public bool IsMet { get; set; }

        public bool Counts(int what)
        {
            for (int i = 0; i + 2 < Numbers.Length; i += 3)
                if (Numbers[i] == what) Numbers[i + 2]++;
            return HasAll(0, Numbers.Length - 1);
        }

        public bool HasAll(int from, int end)
        {
            for (int i = from; i + 2 < Numbers.Length && i < end; i += 3)
                if (Numbers[i + 2] < Numbers[i + 1]) return false;
            return true;
        }
    }

    private readonly List<Quest> _quests = [];

    private static int Score => BattleInfoUI.Instance?.nGetCampaignScore ?? 0;

    /// <summary>A quest that runs already is left as it is.</summary>
    public void Add(int id, int kind, int[] numbers)
    {
        if (numbers.Length == 0 || _quests.Exists(q => q.Id == id)) return;
        var quest = new Quest(id, (STAGE_QUEST_TYPE)kind, numbers);
        if (quest.Kind == STAGE_QUEST_TYPE.QUEST_CHECK_OBJALIVE)
        {
            if (AreWell(numbers)) Call(numbers[^1]);
            return;
        }
        if (quest.Kind == STAGE_QUEST_TYPE.QUEST_CAMPAIGN_SCORE && numbers.Length > 2)
        {
            numbers[2] = Score;
            ShowPoints(numbers);
        }
        _quests.Add(quest);
    }

    /// <summary>A gauge that is full at the highest goal. The second number tells which one, if any.</summary>
    private static void ShowPoints(int[] numbers)
    {
        int goal = 0;
        for (int i = 3; i < numbers.Length - 1; i += 3) goal = Math.Max(goal, numbers[i]);
        if (numbers[1] != 0 && goal > 0) BattleInfoUI.Instance?.ShowKillScoreUI(goal, numbers[1] - 1, shown => shown.SetNParam0(numbers[2]));
    }

    public void Pass(StateText state)
    {
        int count = state.Count(_quests.Count);
        Quest[] here = [.. _quests];
        if (state.IsTold) _quests.Clear();
        for (int i = 0; i < count; i++)
        {
            Quest? own = state.IsTold ? null : here[i];
            (int id, STAGE_QUEST_TYPE kind) = (state.Pass(own?.Id ?? 0), state.Pass(own?.Kind ?? default));
            int[] numbers = own?.Numbers ?? [];
            Array.Resize(ref numbers, state.Count(numbers.Length));
            for (int n = 0; n < numbers.Length; n++) numbers[n] = state.Pass(numbers[n]);
            bool isMet = state.Pass(own?.IsMet ?? false);
            if (own is not null) continue;
            _quests.Add(new(id, kind, numbers) { IsMet = isMet });
            if (kind == STAGE_QUEST_TYPE.QUEST_CAMPAIGN_SCORE && numbers.Length > 2) ShowPoints(numbers);
        }
    }

    /// <summary>Ends a quest. Those that ask for as much as possible are judged now.</summary>
    public void Remove(int id)
    {
        int at = _quests.FindLastIndex(q => q.Id == id);
        if (at < 0) return;
        Quest quest = _quests[at];
        _quests.RemoveAt(at);
        if (quest.Kind == STAGE_QUEST_TYPE.QUEST_CAMPAIGN_SCORE)
        {
            JudgeScore(quest.Numbers);
            BattleInfoUI.Instance?.RemoveKillScoreUI(quest.Numbers.ElementAtOrDefault(1) - 1);
        }
        else if (quest.Kind == STAGE_QUEST_TYPE.QUEST_MKILLENEMY_CALLEVENT) JudgeKills(quest);
    }

    /// <summary>Something has happened that may count: a foe has fallen, a buff was added, an event was called.</summary>
    public void Trigger(PerBuffManager? shooter, PerBuffManager? target, int call)
    {
        int fallen = target?.SOB is EnemyControllerBase { Hp: <= 0, EnemyData: { } row } ? row.n_GROUP : 0;
        // What is reached may call others, which are then gone by the time the walk comes to them.
        for (int i = _quests.Count - 1; i >= 0; i--)
        {
            if (i >= _quests.Count || _quests[i] is not { IsMet: false } quest) continue;
            quest.IsMet = quest.Kind switch
            {
                STAGE_QUEST_TYPE.QUEST_KILLENEMY_CALLEVENT => fallen != 0 && quest.Counts(fallen),
                STAGE_QUEST_TYPE.QUEST_EVENTID_COUNT => call != 0 && quest.Counts(call),
                STAGE_QUEST_TYPE.QUEST_CHECK_BUFF => shooter is not null && HasAll(shooter, quest.Numbers),
                _ => false,
            };
            if (quest.Kind == STAGE_QUEST_TYPE.QUEST_MKILLENEMY_CALLEVENT && fallen != 0) quest.Counts(fallen);
            if (!quest.IsMet) continue;
            _quests.RemoveAt(i);
            Call(quest.Numbers[^1]);
        }
    }

    private static bool HasAll(PerBuffManager buffs, int[] numbers)
    {
        for (int i = 0; i + 2 < numbers.Length; i += 3)
            if (!buffs.CheckHasEffect(numbers[i], numbers[i + 1])) return false;
        return true;
    }

    /// <summary>Everybody who is named has more than that part of his health.</summary>
    private static bool AreWell(int[] numbers)
    {
        for (int i = 0; i + 2 < numbers.Length; i += 3)
        {
            StageUpdate.GetObjBySCEID(numbers[i], out EnemyControllerBase? foe, out VarnoCharacter? hero);
            if (((StageObjBase?)foe ?? hero) is not { } who || who.Hp * 100f / Math.Max(1, (int)who.MaxHp) <= numbers[i + 1]) return false;
        }
        return true;
    }

    private static void JudgeScore(int[] numbers)
    {
        const int BestOnly = 1;
        int gain = Score - numbers.ElementAtOrDefault(2), most = 0, best = 0;
        for (int i = 3; i < numbers.Length - 1; i += 3)
        {
            if (gain < numbers[i]) continue;
            if ((numbers[0] & BestOnly) == 0) Call(numbers[i + 1]);
            else if (numbers[i] > most) (most, best) = (numbers[i], numbers[i + 1]);
        }
        Call(best);
    }

    /// <summary>Several lists of foes, each with an event of its own before it; the first that is complete counts.</summary>
    private static void JudgeKills(Quest quest)
    {
        int[] numbers = quest.Numbers;
        for (int i = 0, end; i + 2 < numbers.Length; i = end)
        {
            end = i + 3 * (Math.Max(0, numbers[i]) + 1);
            if (!quest.HasAll(i + 3, end)) continue;
            Call(numbers[i + 1]);
            return;
        }
    }

    private static void Call(int id)
    {
        if (id != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = StageUpdate.GetMainPlayerTrans() });
    }
}
