namespace Varno.Shared;

/// <summary>Asks: guild get power pillar info.</summary>
public class GuildGetPowerPillarInfoReq : VarnoGameRequest<GuildGetPowerPillarInfoRes>;

/// <summary>Answers: guild get power pillar info.</summary>
public class GuildGetPowerPillarInfoRes : VarnoGameResponse
{
    public List<NetPowerPillarInfo> PillarInfo = [];
}

/// <summary>Asks: guild power pillar open.</summary>
public class GuildPowerPillarOpenReq : VarnoGameRequest<GuildPowerPillarOpenRes>
{
    public int PillarID;
    public int OreGroupID;
    public int OreLevel;
}

/// <summary>Answers: guild power pillar open.</summary>
public class GuildPowerPillarOpenRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}

/// <summary>Asks: guild power pillar close.</summary>
public class GuildPowerPillarCloseReq : VarnoGameRequest<GuildPowerPillarCloseRes>
{
    public int OreID;
}

/// <summary>Answers: guild power pillar close.</summary>
public class GuildPowerPillarCloseRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}

/// <summary>Asks: guild get ore info.</summary>
public class GuildGetOreInfoReq : VarnoGameRequest<GuildGetOreInfoRes>;

/// <summary>Answers: guild get ore info.</summary>
public class GuildGetOreInfoRes : VarnoGameResponse
{
    public List<NetOreInfo> OreInfo = [];
}

/// <summary>Asks: guild ore level up.</summary>
public class GuildOreLevelUpReq : VarnoGameRequest<GuildOreLevelUpRes>
{
    public int OreGroupID;
    public int OreLevel;
}

/// <summary>Answers: guild ore level up.</summary>
public class GuildOreLevelUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetOreInfo> OreInfo = [];
}

/// <summary>Asks: guild power tower rank up.</summary>
public class GuildPowerTowerRankUpReq : VarnoGameRequest<GuildPowerTowerRankUpRes>;

/// <summary>Answers: guild power tower rank up.</summary>
public class GuildPowerTowerRankUpRes : VarnoGameResponse
{
    public NetGuildInfo GuildInfo = new();
    public List<NetPowerPillarInfo> PillarInfo = [];
}
