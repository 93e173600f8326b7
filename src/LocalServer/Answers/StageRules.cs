using Varno.LocalServer.Guilds;
using Varno.LocalServer.Rooms;

namespace Varno.LocalServer;

/// <summary>Lets players into stages for energy, and keeps what they did there.</summary>
internal sealed class StageRules : AnswerRules
{
    private const int Won = 1, AllStars = 7, MostSecrets = 100, MostSweeps = 100;

    private static STAGE_TABLE Row(int id, Call call) => call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(id) ?? throw new Refusal(Code.STAGE_START_STAGEDATA_ERROR);

    /// <summary>Stages whose clears count for a time can be played anew.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        Dictionary<int, STAGE_TABLE> stages = call.Tables.Of<STAGE_TABLE>();
        foreach (NetStageInfo record in call.Player.Stages.Values)
            if (stages.TryGetValue(record.StageID, out STAGE_TABLE? stage) && stage.n_RESET_RULE == (int)period)
                (record.ClearCount, record.ExtraResetCount) = (0, 0);
    }

    /// <summary>Festival Energy can be spent several times at once on a stage that takes it.</summary>
    private static int Ratio(STAGE_TABLE stage, int wanted, Call call) => StageEntry.IsFestival(stage) ? Math.Clamp(wanted, 1, Math.Max(1, call.Tables["EPCOST_RATIO_MAX"])) : 1;

    private static ref int Energy(STAGE_TABLE stage, Call call) => ref StageEntry.IsFestival(stage) ? ref call.Info.EventActionPoint : ref call.Info.ActionPoint;

    /// <summary>Whoever comes with others does so from their battle's room, and leaves it if he isn't let in: they would wait for him.</summary>
    public StageStartRes Answer(StageStartReq r, Call call)
    {
        if (r.RoomID == "") return StageEntry.IsDuel(Row(r.StageID, call)) ? throw new Refusal(Code.STAGE_START_STAGEDATA_ERROR) : Enter(r, call);
        // His game ended before it heard that he was in.
        if (call.Player.Run is { } open && (open.Room, open.Stage) == (r.RoomID, r.StageID)) return new() { Code = (int)Code.STAGE_START_SUCCESS, PlayerInfo = call.Info, StageKey = Row(r.StageID, call).s_STAGE };
        BattleRooms battles = call.Sessions.Battles;
        BattleRoom? room;
        lock (battles) room = battles.FindShort(r.RoomID) is { } found && found.Begins(call.Player.Id, r.StageID) ? found : null;
        if (room is null) throw new Refusal(Code.STAGE_START_STAGEDATA_ERROR);
        try
        {
            StageStartRes answer = Enter(r, call);
            lock (battles) (call.Player.Run!.Party, call.Player.Run.IsChallenge) = ([.. room.Came.Select(seat => PartnerIn(seat, call))], room.IsChallenge);
            return answer;
        }
        catch (Refusal)
        {
            lock (battles) room.Leave(call.Player.Id);
            throw;
        }
    }

    private static Partner PartnerIn(Seat seat, Call call)
    {
        NetSealBattleSettingInfo brought = JsonHelper.TryDeserialize(seat.Setting, out NetSealBattleSettingInfo? setting) ? setting : new();
        return new()
        {
            Id = seat.Player, Level = Levels.OfPlayer(call.Tables.Of<EXP_TABLE>(), brought.PlayerInfo.Exp)?.n_ID ?? 1, Heroes = [.. brought.CharacterList.Select(hero => hero.CharacterID)],
            Weapons = [.. new[] { brought.MainWeaponInfo.WeaponID, brought.SubWeaponInfo.WeaponID }.Where(id => id != 0)],
        };
    }

    /// <summary>Who fights there: the player's own, or whoever the stage lends. Practice and the Shelf count for them if the player has them.</summary>
    private static (int Hero, int Main, int Sub) Crew(STAGE_TABLE stage, Call call) =>
        call.Tables.Of<STAGE_RULE_TABLE>().GetValueOrDefault(stage.n_STAGE_RULE) is { n_CHARACTER: > 0 } lent ? (lent.n_CHARACTER, lent.n_MAIN_WEAPON, lent.n_SUB_WEAPON)
            : (call.Info.StandbyChara, call.Info.MainWeaponID, call.Info.SubWeaponID);

    /// <summary>Whoever may go in pays the energy, and has begun.</summary>
    public static StageStartRes Enter(StageStartReq r, Call call)
    {
        STAGE_TABLE stage = Row(r.StageID, call);
        var player = new KeptBelongings(call);
        if (!StageEntry.IsUnlocked(player, stage)) throw new Refusal(Code.STAGE_START_PRESTAGE_NOT_COMPLETE);
        if (call.Level < stage.n_RANK) throw new Refusal(Code.STAGE_START_PLAYERLEVEL_NOT_ENOUGH);
        if (StageEntry.IsLimited(stage) && StageEntry.PlaysLeft(player, stage) < 1) throw new Refusal(Code.STAGE_START_COUNT_REACH_LIMIT);
        if (!call.IsOpen(stage.s_BEGIN_TIME, stage.s_END_TIME) || !EventRules.IsOn(stage, call)) throw new Refusal(Code.STAGE_START_NOT_OPEN_YET);
        ChallengeRules.Check(stage, call);
        SiegeRules.Enter(stage, call);
        HillRules.Enter(stage, call);
        call.Rest();
        int ratio = Ratio(stage, r.EPRatio, call), cost = StageBonus.Energy(player, stage) * ratio;
        ref int energy = ref Energy(stage, call);
        if (energy < cost) throw new Refusal(Code.STAGE_START_PLAYERAP_NOT_ENOUGH);
        energy -= cost;
        (int hero, int main, int sub) = Crew(stage, call);
        call.Player.Run = new() { Stage = stage.n_ID, Ratio = ratio, Room = r.RoomID, Since = call.Now, Hero = hero, MainWeapon = main, SubWeapon = sub };
        return new() { Code = (int)Code.STAGE_START_SUCCESS, PlayerInfo = call.Info, StageKey = stage.s_STAGE };
    }

    /// <summary>Closes the stage that was begun; null for any other one.</summary>
    public static (OpenRun Run, STAGE_TABLE Stage)? Close(int id, Call call)
    {
        if (call.Player.Run is not { } run || run.Stage != id || !call.Tables.Of<STAGE_TABLE>().TryGetValue(id, out STAGE_TABLE? stage)) return null;
        call.Player.Run = null;
        return (run, stage);
    }

    /// <summary>Ends the stage that was begun, and pays for a win. Nothing is refused here: the battle waits for an answer.</summary>
    public StageEndRes Answer(StageEndReq r, Call call)
    {
        if (Close(r.StageID, call) is not var (run, stage)) return new() { Code = (int)Code.STAGE_END_PLAYERDATA_ERROR };
        MissionRules.Count(call, MissionCondition.KillEnemyAccumulated, Math.Max((short)0, r.KillCount));
        MissionRules.Count(call, MissionCondition.SpecificStageCompletedAccumulated, 1, m => m.n_CONDITION_X == stage.n_ID);
        if (StageEntry.IsDuel(stage)) return SparringRules.End(r, run, stage, call);
        // A record stands for a cleared stage and opens the next one: who lost at the first try gets none.
        bool isFirst = !call.Player.Stages.TryGetValue(r.StageID, out NetStageInfo? record);
        if (r.Result != Won)
        {
            var lost = new StageEndRes { Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, StageInfo = record, RewardEntities = new() };
            ChallengeRules.End(r, run, stage, false, lost, call);
            return lost;
        }
        record ??= call.Player.Stages[r.StageID] = new() { StageID = r.StageID };
        // Plays are those of the day, or the week, in which he has set out.
        if (stage.n_RESET_RULE == (int)ResetRule.NoReset || run.Since >= call.Period((ResetRule)stage.n_RESET_RULE).PreResetTime) record.ClearCount++;
        bool hadStars = record.Star > 0;
        record.Star |= (sbyte)(r.Star & AllStars);
        record.Score = Math.Max(record.Score, r.Score);
        (record.LastCharacterID, record.LastMainWeaponID, record.LastSubWeaponID) = (run.Hero, run.MainWeapon, run.SubWeapon);
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        if (stage.n_TYPE == (int)StageType.TeamUp) pay.AddShared(isFirst, hadStars, PaysShared(call));
        else
        {
            if (isFirst) pay.AddFirstClear();
            pay.AddClears(isFirst ? run.Ratio - 1 : run.Ratio);
        }
        pay.Count(1);
        pay.Give();
        MissionRules.PayTogether(call, run, pay.Rewards);
        var won = new StageEndRes
        {
            Code = (int)Code.STAGE_END_SUCCESS, PlayerInfo = call.Info, StageInfo = record, RewardEntities = pay.Rewards, ItemList = pay.Items, WeaponInfoList = pay.Weapons,
            DisplayExp = pay.Exp, DisplayMoney = pay.Money, DisplayProf = pay.Practice, StageSecretList = Find(r, call), CharacterInfoList = pay.Heroes,
        };
        ChallengeRules.End(r, run, stage, true, won, call);
        RushRules.End(run, stage, r.Duration, won, call);
        return won;
    }

    /// <summary>All shared stages together give their prizes so many times a day.</summary>
    private static bool PaysShared(Call call)
    {
        Dictionary<int, STAGE_TABLE> stages = call.Tables.Of<STAGE_TABLE>();
        return call.Player.Stages.Values.Where(s => stages.TryGetValue(s.StageID, out STAGE_TABLE? row) && row.n_TYPE == (int)StageType.TeamUp).Sum(s => s.ClearCount) <= call.Tables["CORP_REWARD_COUNT"];
    }

    /// <summary>Keeps the secrets that were found for the first time, and tells them.</summary>
    private static List<NetStageSecretInfo> Find(StageEndReq r, Call call)
    {
        List<NetStageSecretInfo> known = call.Player.Secrets;
        IEnumerable<sbyte> unknown = r.StageSecretList.Distinct().Where(id => id is > 0 and <= MostSecrets && !known.Exists(s => s.StageID == r.StageID && s.SecretID == id));
        List<NetStageSecretInfo> found = [.. unknown.Select(id => new NetStageSecretInfo { StageID = r.StageID, SecretID = id })];
        known.AddRange(found);
        return found;
    }

    /// <summary>Lets a beaten hero go on: free for beginners, else for one item.</summary>
    public ContinueStageRes Answer(ContinueStageReq r, Call call)
    {
        if (call.Player.Run?.Stage != r.StageID || !call.Tables.Of<STAGE_TABLE>().TryGetValue(r.StageID, out STAGE_TABLE? stage) ||
            (StageType)stage.n_TYPE is StageType.Activity or StageType.Tower or StageType.BossRush or StageType.RaidBoss or StageType.Crusade) throw new Refusal(Code.STAGE_CONTINUE_PLAYERDATA_ERROR);
        var answer = new ContinueStageRes { Code = (int)Code.STAGE_CONTINUE_SUCCESS };
        if (call.Level >= call.Tables["FREE_CONTINUE_RANK"]) answer.ItemList.Add(call.Pay(call.Tables["ITEMID_CONTINUE"], 1, Code.STAGE_CONTINUE_NOT_ENOUGHT_ITEM));
        return answer;
    }

    /// <summary>Clears a stage that the player knows well, without a battle.</summary>
    public StageSweepRes Answer(StageSweepReq r, Call call)
    {
        STAGE_TABLE stage = call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(r.StageID) ?? throw new Refusal(Code.STAGE_SWEEP_STAGEDATA_ERROR);
        bool needsStars = (StageType)stage.n_TYPE is StageType.Scenario or StageType.BossChallenge, needsItem = (StageType)stage.n_TYPE is StageType.Activity or StageType.Event;
        if (!needsStars && !needsItem || r.SweepCount is < 1 or > MostSweeps) throw new Refusal(Code.STAGE_SWEEP_STAGEDATA_ERROR);
        if (!call.IsOpen(stage.s_BEGIN_TIME, stage.s_END_TIME) || !EventRules.IsOn(stage, call)) throw new Refusal(Code.STAGE_START_NOT_OPEN_YET);
        var player = new KeptBelongings(call);
        if (player.Stage(r.StageID) is not { } record || needsStars && (record.Star & AllStars) != AllStars || call.Level < stage.n_RANK) throw new Refusal(Code.STAGE_SWEEP_CONDITION_NOT_ACHIEVE);
        if (StageEntry.IsLimited(stage) && StageEntry.PlaysLeft(player, stage) < r.SweepCount) throw new Refusal(Code.STAGE_SWEEP_COUNT_REACH_LIMIT);
        call.Rest();
        long cost = (long)StageBonus.Energy(player, stage) * r.SweepCount;
        ref int energy = ref Energy(stage, call);
        if (energy < cost) throw new Refusal(Code.STAGE_SWEEP_PLAYERAP_NOT_ENOUGH);
        (int hero, int main, int sub) = Crew(stage, call);
        var pay = new StagePay(call, stage, hero, main, sub);
        if (needsItem) pay.Items.Add(call.Pay(call.Tables["ITEMID_SWEEP"], r.SweepCount, Code.STAGE_SWEEP_CONDITION_NOT_ACHIEVE));
        energy -= (int)cost;
        record.ClearCount += r.SweepCount;
        pay.AddClears(r.SweepCount, needsItem ? call.Tables["EVENT_SWEEP_PERCENTAGE"] : 100);
        pay.Count(r.SweepCount);
        pay.Give();
        return new()
        {
            Code = (int)Code.STAGE_SWEEP_SUCCESS, PlayerInfo = call.Info, StageInfo = record, RewardEntities = pay.Rewards, ItemList = pay.Items, WeaponInfoList = pay.Weapons,
            DisplayExp = pay.Exp, DisplayMoney = pay.Money, CharacterInfoList = pay.Heroes,
        };
    }

    /// <summary>Sells more plays of a stage that has none left, each time at a higher price until its period ends.</summary>
    public StageLimitResetRes Answer(StageLimitResetReq r, Call call)
    {
        STAGE_TABLE stage = call.Tables.Of<STAGE_TABLE>().GetValueOrDefault(r.StageID) ?? throw new Refusal(Code.STAGE_CHARGE_INVALID_STAGE_DATA);
        if (!call.Player.Stages.TryGetValue(r.StageID, out NetStageInfo? record)) throw new Refusal(Code.STAGE_CHARGE_NOT_PASS_YET);
        if (!StageEntry.IsLimited(stage) || stage.n_TYPE == (int)StageType.Activity || StageEntry.PlaysLeft(new KeptBelongings(call), stage) > 0) throw new Refusal(Code.STAGE_CHARGE_DOESNT_NEED);
        (int cost, int plays) = Refills.Next(call.Tables.Of<BUYSTEP_TABLE>().GetValueOrDefault((int)BuyStepType.BuyBossChallenge), record.ExtraResetCount);
        if (plays == 0) throw new Refusal(Code.STAGE_CHARGE_REACH_LIMIT);
        List<NetItemInfo> items = call.PayCrystals(cost, Code.STAGE_CHARGE_NO_ENOUGH_JEWEL);
        record.ClearCount -= plays;
        record.ExtraResetCount++;
        return new() { Code = (int)Code.STAGE_CHARGE_SUCCESS, StageInfo = record, ItemList = items };
    }
}
