using System.Globalization;

namespace Varno.LocalServer.Guilds;

/// <summary>Sends players against the giant before their guild's gate, a few times a siege and each time with somebody else, and against his guards as often as they like.</summary>
internal sealed class SiegeRules : AnswerRules
{
    private const int Told = 12, Won = 1;

    /// <summary>The siege that is on or has just ended, and the player's part in it; the guild that the player has then is the one to fight for.</summary>
    private static (EventSpan Span, SiegeRun Own, Guild Guild) Now(Call call)
    {
        if (EventSpan.Now(EventType.EVENT_CRUSADE, call) is not { } span || call.Guilds.Of(call.Player.Id) is not { } guild) throw new GuildRefusal(Code.CRUSADE_EVENT_NO_OPEN_DATA);
        if (call.Player.Siege is { } last && last.Since != span.Begin) call.Player.Ended.Add((nameof(PlayerState.Siege), last.Since, last));
        if (call.Player.Siege?.Since != span.Begin)
            call.Player.Siege = new() { Since = span.Begin, Guild = guild.Id, Info = new() { BattleCount = (ushort)call.Tables["GUILD_CRUSADE_PLAYNUMBER"] } };
        // By a clock that was ahead it had been over. The guild keeps its fights; the player has been paid for his, and goes on from there.
        if (call.Player.Siege is { IsPaid: true } paid) (paid.IsPaid, paid.Info.Score) = (false, 0);
        return (span, call.Player.Siege, guild);
    }

    /// <summary>With a new week the places of the last siege are paid.</summary>
    public override void Begin(ResetRule period, Call call)
    {
        if (period != ResetRule.WeeklyReset || call.Player.Siege is not { IsPaid: false } own || own.Since >= call.Period(ResetRule.WeeklyReset).PreResetTime) return;
        EventSpan? past = EventSpan.Past(EventType.EVENT_CRUSADE, own.Since, call);
        if (own.Info.Score > 0 && past is not null && call.Guilds.Served(own.Guild) is { } guild)
        {
            var siege = new Siege(past, call, past.End);
            EventStandings.Pay(MissionType.CrusadeRanking, past.Row.n_RANKING, siege.Places.Find(p => p.GuildInfo!.GuildID == own.Guild)?.Ranking ?? 0, past.Row.w_NAME, call);
            // Others have driven the giant back after the player's last look.
            EventStandings.Send(Thanks(own, siege.Giant(guild).BossStep - 1, past.Row, call), past.Row.w_NAME, call);
        }
        if (past is not null) EventRules.Renew(past.Row, _ => own.Info.Score, call);
        // The other players' places still count these fights.
        own.IsPaid = true;
    }

    public RetrieveCrusadeInfoRes Answer(RetrieveCrusadeInfoReq _, Call call)
    {
        (EventSpan span, SiegeRun own, Guild guild) = Now(call);
        var siege = new Siege(span, call, call.Now);
        // Whoever has changed guilds is thanked for what the one did for which he fought.
        int steps = call.Guilds.Served(own.Guild) is { } served ? siege.Giant(served).BossStep - 1 : 0;
        return new()
        {
            Code = (int)Code.CRUSADE_GET_INFO_SUCCESS, EventID = span.Row.n_ID, StartTime = span.Begin, EndTime = span.End, RegisterGuildID = own.Guild, CrusadePlayerInfo = own.Info, CrusadeBossInfo = siege.Giant(guild),
            CrusadeGuardInfoList = siege.Guards(guild), CrusadeBattleRecordList = own.Records, CrusadeOnTimeRecordList = siege.Latest(guild, Told), RewardEntities = Thank(own, steps, span.Row, call),
        };
    }

    /// <summary>Whoever has fought along gets something each time that the giant has been driven back.</summary>
    private static NetRewardsEntity Thank(SiegeRun own, int steps, EVENT_TABLE siege, Call call)
    {
        var thanks = new NetRewardsEntity();
        foreach ((RewardType type, int id, int amount) in Thanks(own, steps, siege, call)) call.Give(thanks, type, id, amount);
        return thanks;
    }

    /// <summary>Each of his places gives once; at the last one he only gets up again.</summary>
    private static IEnumerable<(RewardType, int, int)> Thanks(SiegeRun own, int steps, EVENT_TABLE siege, Call call)
    {
        List<STAGE_TABLE> places = Sieges.Giant(siege, call.Tables.Of<STAGE_TABLE>().Values);
        while (own.Info.Score > 0 && own.Thanked < Math.Min(steps, places.Count))
            foreach ((RewardType, int, int) thing in call.Prizes(places[own.Thanked++].n_FIRST_REWARD)) yield return thing;
    }

    public CheckCrusadeInfoRes Answer(CheckCrusadeInfoReq _, Call call)
    {
        (EventSpan span, SiegeRun _, Guild guild) = Now(call);
        var siege = new Siege(span, call, call.Now);
        return new() { Code = (int)Code.CRUSADE_CHECK_INFO_SUCCESS, CrusadeBossInfo = siege.Giant(guild), CrusadeGuardInfoList = siege.Guards(guild) };
    }

    /// <summary>Whether the player may go in. The giant takes one of the tries, and tires whoever has been there.</summary>
    public static void Enter(STAGE_TABLE stage, Call call)
    {
        if (stage.n_TYPE != (int)StageType.Crusade) return;
        (EventSpan span, SiegeRun own, Guild guild) = Now(call);
        if (!span.IsOn(call.Now) || stage.n_MAIN != span.Row.n_TYPE_Y) throw new Refusal(Code.CRUSADE_EVENT_OPEN_ID_FAIL);
        if (own.Guild != guild.Id) throw new Refusal(Code.CRUSADE_REGISTER_GUILD_ID_FAIL);
        if (!Sieges.IsGiant(stage)) return;
        if (own.Info.BattleCount == 0) throw new Refusal(Code.CRUSADE_START_COUNT_REACH_LIMIT);
        string hero = Text(call.Info.StandbyChara);
        string[] weapons = [.. new[] { call.Info.MainWeaponID, call.Info.SubWeaponID }.Where(id => id > 0).Select(Text)];
        if (own.Info.UsedCharacterIDList.Contains(hero) || weapons.Intersect(own.Info.UsedWeaponIDList).Any()) throw new Refusal(Code.CRUSADE_PREPARE_ERROR);
        own.Info.BattleCount--;
        own.Info.UsedCharacterIDList.Add(hero);
        own.Info.UsedWeaponIDList.AddRange(weapons);
    }

    private static string Text(int id) => id.ToString(CultureInfo.InvariantCulture);

    public CrusadeStartRes Answer(CrusadeStartReq r, Call call)
    {
        StageRules.Enter(new() { StageID = r.StageID }, call);
        return new() { Code = (int)Code.CRUSADE_START_SUCCESS };
    }

    /// <summary>However a fight with the giant ended, what was done counts; a guard has to be beaten. Whoever was still let in fights for the siege, also if it ends meanwhile.</summary>
    public CrusadeEndRes Answer(CrusadeEndReq r, Call call)
    {
        if (StageRules.Close(r.StageID, call) is not ({ } run, { n_TYPE: (int)StageType.Crusade } stage)) return new() { Code = (int)Code.CRUSADE_END_PLAY_DATA_ERROR };
        bool isGiant = Sieges.IsGiant(stage), counts = isGiant || r.Result == Won;
        if (counts && call.Player.Siege is { IsPaid: false } own && run.Since >= own.Since) Count(own, stage, run, Math.Clamp(r.Score, 0, call.Tables["GUILD_CRUSADE_LIMIT"]), call);
        var pay = new StagePay(call, stage, run.Hero, run.MainWeapon, run.SubWeapon);
        if (counts) pay.AddClears(1);
        // The giant stands longer than any fight.
        if (counts && !isGiant) pay.Count(1);
        pay.Give();
        return new()
        {
            Code = (int)Code.CRUSADE_END_SUCCESS, PlayerInfo = call.Info, RewardEntities = pay.Rewards, ItemList = pay.Items, WeaponInfoList = pay.Weapons, CharacterInfoList = pay.Heroes, DisplayExp = pay.Exp, DisplayMoney = pay.Money,
            DisplayProf = pay.Practice, CrusadePlayerInfo = call.Player.Siege?.Info, CrusadeBattleRecordList = call.Player.Siege?.Records ?? [],
        };
    }

    private static void Count(SiegeRun own, STAGE_TABLE stage, OpenRun run, int damage, Call call)
    {
        int time = (int)Math.Min(call.Now, EventSpan.Past(EventType.EVENT_CRUSADE, own.Since, call)?.End ?? call.Now);
        if (!Sieges.IsGiant(stage))
        {
            own.Guards.Add(new() { StageID = stage.n_ID, KillTime = time });
            return;
        }
        own.Info.Score += damage;
        own.Records.Insert(0, new() { UseCharacter = Hero(run.Hero, call), UseMainWeapon = Weapon(run.MainWeapon, call), UseSubWeapon = Weapon(run.SubWeapon, call), Score = damage, BattleTime = time });
    }

    private static CrusadeCharacterInfo? Hero(int id, Call call) => call.Player.Heroes.TryGetValue(id, out NetCharacterInfo? hero) ? new() { CharacterID = id, Star = hero.Star, Skin = hero.Skin } : null;

    private static CrusadeWeaponInfo? Weapon(int id, Call call) => call.Player.Weapons.TryGetValue(id, out NetWeaponInfo? weapon) ? new() { WeaponID = id, Exp = weapon.Exp, Star = weapon.Star, Skin = weapon.Skin } : null;

    /// <summary>Sells another try, each at a higher price.</summary>
    public CrusadeLimitResetRes Answer(CrusadeLimitResetReq _, Call call)
    {
        (EventSpan span, SiegeRun own, Guild _) = Now(call);
        if (!span.IsOn(call.Now)) throw new Refusal(Code.CRUSADE_EVENT_OPEN_ID_FAIL);
        NetChargeInfo record = RefillRules.Today(ChargeType.CrusadeChallenge, call);
        (int cost, int tries) = Refills.Next(call.Tables.Of<BUYSTEP_TABLE>().GetValueOrDefault((int)BuyStepType.BuyCrusadeChallenge), record.Count);
        if (tries == 0) throw new Refusal(Code.CRUSADE_START_COUNT_REACH_LIMIT);
        List<NetItemInfo> items = call.PayCrystals(cost, Code.STAGE_CHARGE_NO_ENOUGH_JEWEL);
        own.Info.BattleCount += (ushort)tries;
        (record.Count, record.LastChargeTime) = (record.Count + 1, (int)call.Now);
        return new() { Code = (int)Code.CRUSADE_BUY_COUNT_SUCCESS, ItemList = items, ChargeInfo = record, CrusadePlayerInfo = own.Info };
    }

    /// <summary>The place for which the player is paid: whoever has changed guilds still has that of the one for which he fought.</summary>
    public RetrievePersonalCrusadeEventRankingRes Answer(RetrievePersonalCrusadeEventRankingReq r, Call call)
    {
        bool hasBegun = call.Player.Siege is { } own && own.Since == EventSpan.Now(EventType.EVENT_CRUSADE, call)?.Begin;
        int guild = hasBegun ? call.Player.Siege!.Guild : call.Guilds.Of(call.Player.Id)?.Id ?? 0;
        return new() { Code = (int)Code.CRUSADE_GET_RANKING_SUCCESS, EventID = r.EventID, CrusadeEventRanking = Siege.Now(call)?.Places.Find(p => p.GuildInfo!.GuildID == guild) ?? new() };
    }

    public RetrieveCrusadeEventRankingRes Answer(RetrieveCrusadeEventRankingReq r, Call call)
    {
        (int first, int last) = EventStandings.Asked(r.StartRanking, r.StopRanking);
        return new() { Code = (int)Code.CRUSADE_GET_RANKING_SUCCESS, EventID = r.EventID, CrusadeEventRankingList = [.. (Siege.Now(call)?.Places ?? []).Skip(first - 1).Take(last - first + 1)] };
    }
}
