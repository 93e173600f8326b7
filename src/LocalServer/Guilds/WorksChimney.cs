namespace Varno.LocalServer.Guilds;

/// <summary>The Great Chimney: fires are lit and put out, ores get better, and the chimney grows. The guild pays for all of it.</summary>
internal sealed class WorksChimney : AnswerRules
{
    private const int Minute = 60;

    private static int Level(Guild guild, int ore) => guild.Ores.Find(o => o.OreGroup == ore)?.OreLevel ?? 1;

    private static ORE_TABLE? Row(Call call, int ore, int level) => call.Tables.Of<ORE_TABLE>().Values.FirstOrDefault(row => row.n_ORE_GROUP == ore && row.n_ORE_LEVEL == level);

    private static void Pay(Guild guild, int money, int score = 0)
    {
        if (guild.Info.Money < money || guild.Info.Score < score) throw new GuildRefusal(Code.GUILD_NOT_ENOUGHT_MATERIAL);
        (guild.Info.Money, guild.Info.Score) = (guild.Info.Money - money, guild.Info.Score - score);
    }

    /// <summary>All fires that a chimney of this height has, with the seconds that each still burns. The guild keeps when each ends.</summary>
    public static List<NetPowerPillarInfo> Fires(Guild guild, ServerTables tables, long now)
    {
        guild.Pillars.RemoveAll(fire => fire.OpenTime <= now);
        int count = tables.Of<POWER_TABLE>().GetValueOrDefault(guild.Info.PowerTower)?.n_POWER_LIMIT ?? 0;
        return [.. Enumerable.Range(1, count).Select(place => guild.Pillars.Find(fire => fire.PillarID == place) is { } lit
            ? new NetPowerPillarInfo { PillarID = place, OreID = lit.OreID, OpenTime = lit.OpenTime - (int)now } : new() { PillarID = place })];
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
        if (guild.Pillars.Exists(f => f.OreID == ore.n_ID)) throw new GuildRefusal(Code.GUILD_ORE_OPENING_ERROR);
        Pay(guild, ore.n_ORE_MONEY);
        guild.Pillars.Add(new() { PillarID = r.PillarID, OreID = ore.n_ID, OpenTime = (int)call.Now + call.Tables["GUILD_POWERPILLAR_MAXTIME"] * Minute });
        guild.Note(GuildLogType.GuildLogPillarOpen, call.Player.Id, (int)call.Now, ore.n_ORE_MONEY, about: ore.n_ID);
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
        Dictionary<int, POWER_TABLE> levels = call.Tables.Of<POWER_TABLE>();
        int level = guild.Info.PowerTower;
        if (!levels.ContainsKey(level + 1) || level >= call.Tables.Of<GUILD_MAIN>().GetValueOrDefault(guild.Info.Rank)?.n_POWER_UPMAX) throw new GuildRefusal(Code.GUILD_GET_POWER_TOWER_TABLE_ERROR);
        Pay(guild, levels[level].n_POWER_MONEY, levels[level].n_POWER_INTEGRAL);
        guild.Info.PowerTower++;
        return new() { Code = (int)Code.GUILD_GET_POWER_TOWER_RANK_UP_SUCCESS, GuildInfo = GuildRules.Show(guild, call), PillarInfo = Fires(guild, call) };
    }
}
