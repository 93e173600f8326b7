namespace Varno.LocalServer.Guilds;

/// <summary>The Great Chimney: fires are lit and put out, ores get better, and the chimney grows. The guild pays for all of it.</summary>
internal sealed class WorksChimney : AnswerRules
{
    private const int Minute = 60;

    private static int Level(Guild guild, int ore) => guild.Ores.Find(o => o.OreGroup == ore)?.OreLevel ?? 1;

    private static ORE_TABLE? Row(Call call, int ore, int level) => call.Tables.Of<ORE_TABLE>().Values.FirstOrDefault(row => row.n_ORE_GROUP == ore && row.n_ORE_LEVEL == level);

    private static void Pay(Guild guild, int money)
    {
        if (!TryPay(guild, money, 0)) throw new GuildRefusal(Code.GUILD_NOT_ENOUGHT_MATERIAL);
    }

    private static bool TryPay(Guild guild, int money, int score)
    {
        if (guild.Info.Money < money || guild.Info.Score < score) return false;
        (guild.Info.Money, guild.Info.Score) = (guild.Info.Money - money, guild.Info.Score - score);
        return true;
    }

    /// <summary>All fires that a chimney of this height has, with the seconds that each still burns. The guild keeps when each ends; none burns longer than a new one would, whatever the clock said when it was lit.</summary>
    public static List<NetPowerPillarInfo> Fires(Guild guild, ServerTables tables, long now)
    {
        guild.Pillars.RemoveAll(fire => fire.OpenTime <= now);
        guild.Pillars.ForEach(fire => fire.OpenTime = (int)Math.Min(fire.OpenTime, now + BurnTime(tables)));
        int count = tables.Of<POWER_TABLE>().GetValueOrDefault(guild.Info.PowerTower)?.n_POWER_LIMIT ?? 0;
        return [.. Enumerable.Range(1, count).Select(place => guild.Pillars.Find(fire => fire.PillarID == place) is { } lit
            ? new NetPowerPillarInfo { PillarID = place, OreID = lit.OreID, OpenTime = lit.OpenTime - (int)now } : new() { PillarID = place })];
    }

    private static int BurnTime(ServerTables tables) => tables["GUILD_POWERPILLAR_MAXTIME"] * Minute;

    /// <summary>The guild's ores as they are now, as far as its chimney is high enough for them.</summary>
    public static IEnumerable<ORE_TABLE> Ores(Guild guild, ServerTables tables) =>
        tables.Of<ORE_TABLE>().Values.Where(ore => ore.n_ORE_LEVEL == Level(guild, ore.n_ORE_GROUP) && ore.n_ORE_VALUE <= guild.Info.PowerTower);

    /// <summary>Each ore burns in one fire at a time, whatever has become of it since it was lit.</summary>
    public static bool Burns(Guild guild, ORE_TABLE ore, ServerTables tables) => guild.Pillars.Exists(fire => tables.Of<ORE_TABLE>().GetValueOrDefault(fire.OreID)?.n_ORE_GROUP == ore.n_ORE_GROUP);

    public static void Light(Guild guild, int place, ORE_TABLE ore, string who, int time, ServerTables tables)
    {
        Pay(guild, ore.n_ORE_MONEY);
        guild.Pillars.Add(new() { PillarID = place, OreID = ore.n_ID, OpenTime = time + BurnTime(tables) });
        guild.Note(GuildLogType.GuildLogPillarOpen, who, time, ore.n_ORE_MONEY, about: ore.n_ID);
    }

    /// <summary>How much more a member's stage pays while such an ore burns, in percent.</summary>
    public static int Boost(BonusType of, STAGE_TABLE stage, Call call)
    {
        if (call.Guilds.Of(call.Player.Id) is not { } guild) return 0;
        return guild.Pillars.Where(fire => fire.OpenTime > call.Now).Select(fire => call.Tables.Of<ORE_TABLE>().GetValueOrDefault(fire.OreID)).OfType<ORE_TABLE>()
            .Where(ore => TableTexts.Ids(ore.s_ORE_STAGE).Contains(stage.n_TYPE)).SelectMany(ore => new[] { ore.n_ORE_SKILL_1, ore.n_ORE_SKILL_2 }).Select(id => call.Tables.Of<SKILL_TABLE>().GetValueOrDefault(id))
            .OfType<SKILL_TABLE>().Where(habit => StageBonus.OfOre(habit) == of).Sum(habit => (int)habit.f_EFFECT_Y);
    }

    private static List<NetPowerPillarInfo> Fires(Guild guild, Call call) => Fires(guild, call.Tables, call.Now);

    public GuildGetPowerPillarInfoRes Answer(GuildGetPowerPillarInfoReq _, Call call) =>
        new() { Code = (int)Code.GUILD_GET_POWER_PILLAR_INFO_SUCCESS, PillarInfo = Fires(GuildRules.Mine(call), call) };

    public GuildGetOreInfoRes Answer(GuildGetOreInfoReq _, Call call) => new() { Code = (int)Code.GUILD_GET_ORE_INFO_SUCCESS, OreInfo = GuildRules.Mine(call).Ores };

    public GuildPowerPillarOpenRes Answer(GuildPowerPillarOpenReq r, Call call)
    {
        Guild guild = GuildRules.With(GuildHeaderPower.TowerSwitch, call);
        if (Fires(guild, call).Find(f => f.PillarID == r.PillarID) is not { } place) throw new GuildRefusal(Code.GUILD_PILLAR_NOT_FOUND);
        if (place.OreID != 0) throw new GuildRefusal(Code.GUILD_PILLAR_USED_ERROR);
        if (Row(call, r.OreGroupID, r.OreLevel) is not { } ore || r.OreLevel != Level(guild, r.OreGroupID) || guild.Info.PowerTower < ore.n_ORE_VALUE)
            throw new GuildRefusal(Code.GUILD_PILLAR_OPEN_ORE_LEVEL_ERROR);
        if (Burns(guild, ore, call.Tables)) throw new GuildRefusal(Code.GUILD_ORE_OPENING_ERROR);
        Light(guild, r.PillarID, ore, call.Player.Id, (int)call.Now, call.Tables);
        return new() { Code = (int)Code.GUILD_ORE_OPEN_SUCCESS, GuildInfo = GuildRules.Show(guild, call), PillarInfo = Fires(guild, call) };
    }

    public GuildPowerPillarCloseRes Answer(GuildPowerPillarCloseReq r, Call call)
    {
        Guild guild = GuildRules.With(GuildHeaderPower.TowerSwitch, call);
        Fires(guild, call);
        if (guild.Pillars.RemoveAll(fire => fire.OreID == r.OreID) == 0) throw new GuildRefusal(Code.GUILD_ORE_NOT_OPENING_ERROR);
        guild.Note(GuildLogType.GuildLogPillarClose, call.Player.Id, (int)call.Now, about: r.OreID);
        return new() { Code = (int)Code.GUILD_ORE_CLOSE_SUCCESS, GuildInfo = GuildRules.Show(guild, call), PillarInfo = Fires(guild, call) };
    }

    public GuildOreLevelUpRes Answer(GuildOreLevelUpReq r, Call call)
    {
        Guild guild = GuildRules.With(GuildHeaderPower.OreLevelup, call);
        if (r.OreLevel != Level(guild, r.OreGroupID) || Row(call, r.OreGroupID, r.OreLevel) is not { } ore) throw new GuildRefusal(Code.GUILD_ORE_LEVEL_UP_ORE_LEVEL_ERROR);
        if (Row(call, r.OreGroupID, r.OreLevel + 1) is not { } next) throw new GuildRefusal(Code.GUILD_ORE_LEVEL_UP_ERROR);
        if (guild.Info.PowerTower < next.n_ORE_VALUE) throw new GuildRefusal(Code.GUILD_NOT_ENOUGHT_POWER_TOWER_LEVEL_ERROR);
        Pay(guild, ore.n_ORE_UPMONEY);
        guild.Ores.RemoveAll(o => o.OreGroup == r.OreGroupID);
        guild.Ores.Add(new() { OreGroup = r.OreGroupID, OreLevel = next.n_ORE_LEVEL });
        return new() { Code = (int)Code.GUILD_ORE_LEVEL_UP_SUCCESS, GuildInfo = GuildRules.Show(guild, call), OreInfo = guild.Ores };
    }

    public GuildPowerTowerRankUpRes Answer(GuildPowerTowerRankUpReq _, Call call)
    {
        Guild guild = GuildRules.With(GuildHeaderPower.TowerLevelup, call);
        if (Build(guild, call.Tables) is { } why) throw new GuildRefusal(why);
        return new() { Code = (int)Code.GUILD_GET_POWER_TOWER_RANK_UP_SUCCESS, GuildInfo = GuildRules.Show(guild, call), PillarInfo = Fires(guild, call) };
    }

    /// <returns>Why it can't be higher; null when it is.</returns>
    public static Code? Build(Guild guild, ServerTables tables)
    {
        Dictionary<int, POWER_TABLE> levels = tables.Of<POWER_TABLE>();
        int level = guild.Info.PowerTower;
        if (!levels.ContainsKey(level + 1) || level >= tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_POWER_UPMAX) return Code.GUILD_GET_POWER_TOWER_TABLE_ERROR;
        if (!TryPay(guild, levels[level].n_POWER_MONEY, levels[level].n_POWER_INTEGRAL)) return Code.GUILD_NOT_ENOUGHT_MATERIAL;
        guild.Info.PowerTower++;
        return null;
    }
}
