/*
 * Holds the guild's records: the guild itself, members, log entries, power pillars, ores, join
 * messages and box gacha draws. The guild messages reuse these records, so a changed field reaches
 * many responses at once.
 */
namespace Varno.Shared;

public class NetGuildInfo : NetData
{
    public int GuildID;
    public string GuildName = "";
    public string LeaderPlayerID = "";
    public int Money;
    public string Introduction = "";
    public string Board = "";
    public int Badge;
    public int BadgeColor;
    public int ApplyType;
    public int PowerDemand;
    public int Rank;
    public int Score;
    public int HeaderPower;
    public int PowerTower;
    public int MemberCount;
    /// <summary>
    /// The guild's figure; NetMemberInfo has a ZuquakMoney of its own for each member.
    /// </summary>
    public int ZuquakMoney;
}

public class NetMemberInfo : NetData
{
    public string MemberId = "";
    public int Privilege;
    public int ZuquakMoney;
    /// <summary>
    /// A long, while NetGuildInfo.Score and NetGuildLog.Score are int, so moving it into those
    /// needs a cast that can overflow.
    /// </summary>
    public long Score;
}

public class NetGuildLog : NetData
{
    public string PlayerID = "";
    public sbyte LogType;
    public int Money;
    public int Score;
    public int EventID;
    public int LogTime;
}

public class NetPowerPillarInfo : NetData
{
    public int PillarID;
    public int OreID;
    public int OpenTime;
}

public class NetOreInfo : NetData
{
    public int OreGroup;
    public int OreLevel;
}

public class NetGuildJoinMessageInfo : NetData
{
    /// <summary>
    /// The whole guild record is embedded, so a list of applications or invitations can be shown
    /// without fetching each guild.
    /// </summary>
    public NetGuildInfo GuildInfo = new();
    public string Message = "";
}

public class NetZuquakBoxGachaRecord : NetData
{
    public string PlayerID = "";
    public int BoxGachaID;
    public int BoxIndex;
    public sbyte Received;
    public int Count;
}
