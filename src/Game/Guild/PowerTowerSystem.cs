using Varno.Game.Stages;

namespace Varno.Game.Guild;

/// <summary>The guild's Great Chimney: its fires, and the ores that burn in them to strengthen every member.</summary>
public sealed class PowerTowerSystem : Singleton<PowerTowerSystem>
{
    private const int LastEasyTowerFloor = 2;

    private List<NetOreInfo> _oreLevels = [];

    public PowerTowerSystem()
    {
        GuildSystem guild = GuildSystem.Instance;
        guild.OnLeaveGuildEvent.Add(_ => ForgetLostGuild());
        guild.OnRemoveGuildEvent.Add(_ => ForgetLostGuild());
        guild.OnSocketMemberKickedEvent.Add((_, _) => ForgetLostGuild());
        guild.OnSocketGuildRemovedEvent.Add(ForgetLostGuild);
        SignalDispatcher.Instance.AddHandler(CC.NTGuildEvent, OnSocketPowerTowerEvent);
    }

    /// <summary>Fires or ores have changed, whoever did it; a higher chimney changes both.</summary>
    public readonly News<Action> OnPowerPillarChangedEvent = new(), OnOreChangedEvent = new();
    /// <summary>Another member has done it. What the player was about to do may no longer hold.</summary>
    public readonly News<Action> OnSocketPowerTowerRankupEvent = new(), OnSocketOreChangedEvent = new();

    /// <summary>All fires that the guild has, lit or not. One that has burnt down stays until the server is asked again.</summary>
    public List<PowerPillarInfoData> PowerPillarInfoDataListCache { get; private set; } = [];
    /// <summary>The ores that the guild can burn now, each at its present level.</summary>
    public List<OreInfoData> OreInfoDataListCache { get; private set; } = [];

    /// <summary>For each number of fires the lowest chimney that has so many.</summary>
    public static List<POWER_TABLE> PowerTowerRankupSettings => [.. Data.POWER_TABLE_DICT.Values.OrderBy(row => row.n_ID).DistinctBy(row => row.n_POWER_LIMIT)];

    private static NetGuildInfo? Guild => GuildSystem.Instance.GuildInfoCache;

    public void ReqGetPowerPillarInfo(Action? answered = null, Action? failed = null) =>
        GuildSystem.Ask(new GuildGetPowerPillarInfoReq(), Code.GUILD_GET_POWER_PILLAR_INFO_SUCCESS, answer =>
    {
        Take(answer.PillarInfo);
        answered?.Invoke();
    }, failed: failed);

    public void ReqGetOreInfo(Action? answered = null, Action? failed = null) => GuildSystem.Ask(new GuildGetOreInfoReq(), Code.GUILD_GET_ORE_INFO_SUCCESS, answer =>
    {
        Take(answer.OreInfo);
        answered?.Invoke();
    }, failed: failed);

    /// <summary>Lights a fire with an ore.</summary>
    public void ReqOpenPowerPillar(int pillarId, OreInfoData ore, Action? completed = null) =>
        GuildSystem.Ask(new GuildPowerPillarOpenReq { PillarID = pillarId, OreGroupID = ore.Group, OreLevel = ore.Level }, Code.GUILD_ORE_OPEN_SUCCESS, answer =>
    {
        TakeFires(answer.GuildInfo, answer.PillarInfo);
        completed?.Invoke();
    }, failed: completed);

    /// <summary>Puts out the fire in which an ore burns.</summary>
    public void ReqClosePowerPillar(int oreId) => GuildSystem.Ask(new GuildPowerPillarCloseReq { OreID = oreId }, Code.GUILD_ORE_CLOSE_SUCCESS, answer => TakeFires(answer.GuildInfo, answer.PillarInfo));

    private void TakeFires(NetGuildInfo guild, List<NetPowerPillarInfo> fires)
    {
        GuildSystem.Instance.Take(guild.Money, guild.Score, guild.PowerTower);
        Take(fires);
        GuildSystem.SendSocketGuildEvent(new GuildEventPowerPillarChanged { Money = guild.Money, PillarInfoDataList = [.. PowerPillarInfoDataListCache] });
    }

    public void ReqOreLevelUp(OreInfoData ore) => GuildSystem.Ask(new GuildOreLevelUpReq { OreGroupID = ore.Group, OreLevel = ore.Level }, Code.GUILD_ORE_LEVEL_UP_SUCCESS, answer =>
    {
        List<NetOreInfo> changed = [.. answer.OreInfo.ExceptBy(_oreLevels.Select(Level), Level)];
        GuildSystem.Instance.Take(answer.GuildInfo.Money, answer.GuildInfo.Score, answer.GuildInfo.PowerTower);
        Take(answer.OreInfo);
        GuildSystem.SendSocketGuildEvent(new GuildEventOreChanged { Money = answer.GuildInfo.Money, ChangedOreInfoList = changed });

        static (int, int) Level(NetOreInfo o) => (o.OreGroup, o.OreLevel);
    });

    /// <summary>Builds the chimney higher.</summary>
    public void ReqRankup() => GuildSystem.Ask(new GuildPowerTowerRankUpReq(), Code.GUILD_GET_POWER_TOWER_RANK_UP_SUCCESS, answer =>
    {
        NetGuildInfo guild = answer.GuildInfo;
        GuildSystem.Instance.Take(guild.Money, guild.Score, guild.PowerTower);
        Take(answer.PillarInfo);
        Take(_oreLevels);
        GuildSystem.SendSocketGuildEvent(new GuildEventPowerTowerRankup
        {
            PowerTowerRank = guild.PowerTower, Score = guild.Score, Money = guild.Money, PillarInfoDataList = [.. PowerPillarInfoDataListCache],
        });
    });

    private void Take(List<NetPowerPillarInfo> fires)
    {
        DateTime now = VarnoGameManager.Instance.ServerTimeNowUTC;
        Take(fires.Select(fire => new PowerPillarInfoData(fire, now)));
    }

    private void Take(IEnumerable<PowerPillarInfoData> fires)
    {
        PowerPillarInfoDataListCache = [.. fires];
        OnPowerPillarChangedEvent.Tell?.Invoke();
    }

    /// <summary>An ore that nobody has upgraded yet is at level 1.</summary>
    private void Take(List<NetOreInfo> levels)
    {
        _oreLevels = levels;
        OreInfoDataListCache = Guild is not { } guild ? [] :
            [.. Data.ORE_TABLE_DICT.Values.Where(row => row.n_ORE_LEVEL == (levels.Find(o => o.OreGroup == row.n_ORE_GROUP)?.OreLevel ?? 1)).Select(row => new OreInfoData(row)).Where(ore => ore.IsOpen(guild))];
        OnOreChangedEvent.Tell?.Invoke();
    }

    /// <summary>Another member has changed something.</summary>
    private void OnSocketPowerTowerEvent(object? message)
    {
        if (message is not NTGuildEvent { EventJSON: var json } || !JsonHelper.TryDeserialize(json, out GuildEventDataBase? news)) return;
        switch (news.OpCode)
        {
            case SocketGuildEventType.PowerTowerRankup when JsonHelper.TryDeserialize(json, out GuildEventPowerTowerRankup? risen):
                GuildSystem.Instance.Take(risen.Money, risen.Score, risen.PowerTowerRank);
                Take(risen.PillarInfoDataList.Select(fire => new PowerPillarInfoData(fire)));
                Take(_oreLevels);
                OnSocketPowerTowerRankupEvent.Tell?.Invoke();
                break;
            case SocketGuildEventType.PowerPillarChanged when JsonHelper.TryDeserialize(json, out GuildEventPowerPillarChanged? lit):
                GuildSystem.Instance.Take(lit.Money);
                Take(lit.PillarInfoDataList.Select(fire => new PowerPillarInfoData(fire)));
                break;
            case SocketGuildEventType.OreChanged when JsonHelper.TryDeserialize(json, out GuildEventOreChanged? better):
                GuildSystem.Instance.Take(better.Money);
                Take([.. _oreLevels.ExceptBy(better.ChangedOreInfoList.Select(o => o.OreGroup), o => o.OreGroup), .. better.ChangedOreInfoList]);
                OnSocketOreChangedEvent.Tell?.Invoke();
                break;
        }
    }

    /// <summary>The fires in which an ore burns now; those of a lost guild don't count.</summary>
    public List<PowerPillarInfoData> Burning
    {
        get
        {
            DateTime now = VarnoGameManager.Instance.ServerTimeNowUTC;
            return !GuildSystem.Instance.HasGuild ? [] : PowerPillarInfoDataListCache.FindAll(fire => fire.OreInfo is not null && fire.ExpireTime > now);
        }
    }

    /// <summary>The fires that help the player in a stage now.</summary>
    public List<PowerPillarInfoData> GetEffectivePowerPillarInfoDataList(STAGE_TABLE? stage) => Burning.FindAll(fire => Helps(fire.OreInfo!, stage));

    /// <summary>Whether an ore that burns does anything for those who are in a stage.</summary>
    public static bool Helps(OreInfoData ore, STAGE_TABLE? stage) => ore.AffectedStageType.Contains(stage?.n_TYPE ?? 0) && (ore.EnableOnChallengeMode || !IsChallengeMode(stage));

    /// <summary>The higher floors of the Hot Stairs, and stages with a rule of their own.</summary>
    public static bool IsChallengeMode(STAGE_TABLE? stage) =>
        stage is { n_TYPE: (int)StageType.Tower } ? stage.n_DIFFICULTY > LastEasyTowerFloor : StageHelper.Instance.nLastStageRuleID_Status > 1;

    private void ForgetLostGuild()
    {
        if (GuildSystem.Instance.HasGuild) return;
        ClearCacheList();
        OnPowerPillarChangedEvent.Tell?.Invoke();
        OnOreChangedEvent.Tell?.Invoke();
    }

    /// <summary>Forgets what the last login knew of it.</summary>
    public void ClearCacheList() => (PowerPillarInfoDataListCache, _oreLevels, OreInfoDataListCache) = ([], [], []);
}
