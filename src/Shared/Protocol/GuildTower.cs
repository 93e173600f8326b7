/*
 * Requests about a guild's power pillars and ores, each tied to its answer by the type argument.
 * The two Get requests bring back just a list; the ones that change something also bring the
 * guild's record, so a caller can update both from one answer.
 */
namespace Varno.Shared;

public class GuildGetPowerPillarInfoReq : VarnoGameRequest<GuildGetPowerPillarInfoRes>;

public class GuildGetPowerPillarInfoRes : VarnoGameResponse
{
    public List<NetPowerPillarInfo> PillarInfo = [];
}

public class GuildPowerPillarOpenReq : VarnoGameRequest<GuildPowerPillarOpenRes>
{
    public int PillarID;
    public int OreGroupID;
    public int OreLevel;
}

public class GuildPowerPillarOpenRes : VarnoGameResponse
{
    /// <summary>
    /// Starts as an empty record and not as null, so a null check tells nothing about success;
    /// IsAccepted does.
    /// </summary>
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}

public class GuildPowerPillarCloseReq : VarnoGameRequest<GuildPowerPillarCloseRes>
{
    /// <summary>
    /// Closing goes by an ore's ID, while opening names a pillar with an ore group and level.
    /// </summary>
    public int OreID;
}

public class GuildPowerPillarCloseRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}

public class GuildGetOreInfoReq : VarnoGameRequest<GuildGetOreInfoRes>;

public class GuildGetOreInfoRes : VarnoGameResponse
{
    public List<NetOreInfo> OreInfo = [];
}

public class GuildOreLevelUpReq : VarnoGameRequest<GuildOreLevelUpRes>
{
    public int OreGroupID;
    public int OreLevel;
}

public class GuildOreLevelUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetOreInfo> OreInfo = [];
}

public class GuildPowerTowerRankUpReq : VarnoGameRequest<GuildPowerTowerRankUpRes>;

public class GuildPowerTowerRankUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}
