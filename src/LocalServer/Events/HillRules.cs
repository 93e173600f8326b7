using System.Globalization;

namespace Varno.LocalServer.Events;

/// <summary>Lets players climb the Walking Hill a few times a day, each time with somebody else, and pays for what they do there.</summary>
internal sealed class HillRules : AnswerRules
{
    /// <summary>As many fights pass by at home.</summary>
    private const int Told = 10;

    private static EventSpan? Now(Call call) => EventSpan.Now(EventType.EVENT_RAID_BOSS, call);
    private static EventSpan NowOrRefuse(Call call) => Now(call) ?? throw new Refusal(Code.RAID_EVENT_NO_OPEN_DATA);

    private static HillRun Own(EventSpan hill, Call call) => call.Player.Hill is { } run && run.Since == hill.Begin ? run
        : call.Player.Hill = new() { Since = hill.Begin, Info = new() { BattleCount = (ushort)call.Tables["DAILY_RAID_COUNT"] } };

    public static EventStandings? Standings(Call call) => Now(call) is { } hill ? new WalkingHill(hill, call, call.Now).Standings : null;
    public static int Score(Call call) => Now(call) is { } hill ? Own(hill, call).Info.Score : 0;

    /// <summary>Everybody has slept. A new week has a new hill, and the places on the last one are paid.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (call.Player.Hill is not { } run) return;
        if (period == ResetRule.DailyReset) run.Info = new() { BattleCount = (ushort)call.Tables["DAILY_RAID_COUNT"], Score = run.Info.Score };
        if (period != ResetRule.WeeklyReset || run.Since >= call.Period(ResetRule.WeeklyReset).PreResetTime) return;
        if (EventSpan.Past(EventType.EVENT_RAID_BOSS, run.Since, call) is { } past)
        {
            var hill = new WalkingHill(past, call, past.End);
            hill.Standings.Pay(MissionType.RaidBossRanking, past.Row.n_RANKING, past.Row.w_NAME, call);
            // Others have pushed on after the player's last look.
            EventStandings.Send(Thanks(run, hill.Boss.BossStep - 1, past.Row, call).SelectMany(EventStandings.Things), past.Row.w_NAME, call);
            EventRules.Renew(past.Row, _ => run.Info.Score, call);
        }
        call.Player.Ended.Add((nameof(PlayerState.Hill), run.Since, run));
        call.Player.Hill = null;
    }

    public RetrieveRaidBossInfoRes Answer(RetrieveRaidBossInfoReq _, Call call)
    {
        EventSpan span = NowOrRefuse(call);
        var hill = new WalkingHill(span, call, call.Now);
        HillRun own = Own(span, call);
        return new()
        {
            EventID = span.Row.n_ID, StartTime = span.Begin, EndTime = span.End, RBPlayerInfo = own.Info, RBBossInfo = hill.Boss, RBBattleRecordList = own.Records, RBOnTimeRecordList = hill.Latest(Told),
            RewardEntities = Thank(own, hill.Boss.BossStep - 1, span.Row, call),
        };
    }

    /// <summary>Whoever has helped gets something for each step that the hill has been pushed.</summary>
    private static NetRewardsEntity Thank(HillRun own, int steps, EVENT_TABLE hill, Call call)
    {
        var thanks = new NetRewardsEntity();
        foreach (MISSION_TABLE prize in Thanks(own, steps, hill, call)) MissionRules.Pay(prize, call, thanks);
        if (own.Info.Score > 0) own.Thanked = Math.Max(own.Thanked, steps);
        return thanks;
    }

    private static IEnumerable<MISSION_TABLE> Thanks(HillRun own, int steps, EVENT_TABLE hill, Call call) => call.Tables.Of<MISSION_TABLE>().Values.Where(m =>
        m.n_TYPE == (int)MissionType.RaidBossStepClear && m.n_SUB_TYPE == hill.n_RANKING && m.n_CONDITION_X == hill.n_ID && own.Info.Score > 0 && m.n_CONDITION_Y > own.Thanked && m.n_CONDITION_Y <= steps);

    public CheckRaidBossInfoRes Answer(CheckRaidBossInfoReq _, Call call) => new() { RBBossInfo = new WalkingHill(NowOrRefuse(call), call, call.Now).Boss };

    /// <summary>Takes one of the day's tries. Whoever has been up there today is tired.</summary>
    public static void Enter(STAGE_TABLE stage, Call call)
    {
        if (stage.n_TYPE != (int)StageType.RaidBoss) return;
        NetRBPlayerInfo own = Own(NowOrRefuse(call), call).Info;
        if (own.BattleCount == 0) throw new Refusal(Code.RAID_START_COUNT_REACH_LIMIT);
        string hero = Text(call.Info.StandbyChara);
        string[] weapons = [.. new[] { call.Info.MainWeaponID, call.Info.SubWeaponID }.Where(id => id > 0).Select(Text)];
        if (own.UsedCharacterIDList.Contains(hero) || weapons.Intersect(own.UsedWeaponIDList).Any()) throw new Refusal(Code.RAID_PREPARE_ERROR);
        own.BattleCount--;
        own.UsedCharacterIDList.Add(hero);
        own.UsedWeaponIDList.AddRange(weapons);
    }

    private static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);

    public RaidBossStartRes Answer(RaidBossStartReq r, Call call)
    {
        StageRules.Enter(new() { StageID = r.StageID }, call);
        return new() { Code = (int)Code.RAID_START_SUCCESS };
    }

    /// <summary>However a fight ended, what was done counts; only what comes after the hill has left does not.</summary>
    public RaidBossEndRes Answer(RaidBossEndReq r, Call call)
    {
        if (StageRules.Close(r.StageID, call) is not ({ } run, { n_TYPE: (int)StageType.RaidBoss } stage)) return new() { Code = (int)Code.RAID_END_PLAY_DATA_ERROR };
        if (Now(call) is { } span && run.Since >= span.Begin)
        {
            HillRun own = Own(span, call);
            int damage = Math.Clamp(r.Score, 0, call.Tables["RAID_DAMAGE_LIMIT"]);
            own.Info.Score = (int)Math.Min(int.MaxValue, (long)own.Info.Score + damage);
            own.Records.Insert(0, new()
            {
                UseCharacter = Fighters.Hero(run.Hero, call), UseMainWeapon = Fighters.Weapon(run.MainWeapon, call), UseSubWeapon = Fighters.Weapon(run.SubWeapon, call), Score = damage, BattleTime = (int)Math.Min(call.Now, span.End),
            });
        }
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        pay.AddClears(1);
        pay.Give();
        return new()
        {
            Code = (int)Code.RAID_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = pay.Rewards, ItemList = pay.Items, WeaponInfoList = pay.Weapons, DisplayExp = pay.Exp, DisplayMoney = pay.Money, DisplayProf = pay.Practice,
            RBBattleRecordList = call.Player.Hill?.Records ?? [],
        };
    }

    /// <summary>Sells more tries for today, each at a higher price.</summary>
    public RaidBossLimitResetRes Answer(RaidBossLimitResetReq _, Call call)
    {
        EventSpan span = NowOrRefuse(call);
        if (!span.IsOn(call.Now)) throw new Refusal(Code.RAID_EVENT_NO_OPEN_DATA);
        NetChargeInfo record = RefillRules.Today(ChargeType.RaidBossChallenge, call);
        (int cost, int tries) = Refills.Next(call.Tables.Of<BUYSTEP_TABLE>().GetValueOrDefault((int)BuyStepType.BuyRaidBossChallenge), record.Count);
        if (tries == 0) throw new Refusal(Code.RAID_START_COUNT_REACH_LIMIT);
        List<NetItemInfo> items = call.PayCrystals(cost, Code.STAGE_CHARGE_NO_ENOUGH_JEWEL);
        NetRBPlayerInfo own = Own(span, call).Info;
        own.BattleCount += (ushort)tries;
        (record.Count, record.LastChargeTime) = (record.Count + 1, (int)call.Now);
        return new() { Code = (int)Code.RAID_BUY_COUNT_SUCCESS, ItemList = items, ChargeInfo = record, RBPlayerInfo = own };
    }
}

/// <summary>Who fought, as the event's records tell it: heroes and weapons as they were then.</summary>
internal static class Fighters
{
    public static RBCharacterInfo? Hero(int id, Call call) => call.Player.Heroes.TryGetValue(id, out NetCharacterInfo? hero) ? new() { CharacterID = id, Star = hero.Star, Skin = hero.Skin } : null;

    public static RBWeaponInfo? Weapon(int id, Call call) => call.Player.Weapons.TryGetValue(id, out NetWeaponInfo? weapon) ? new()
    {
        WeaponID = id, Exp = weapon.Exp, Star = weapon.Star, Skin = weapon.Skin, ExpertNum = (byte)call.Practice(id).Sum(e => e.ExpertLevel),
    } : null;
}
