using System.Globalization;

namespace Varno.Game.Guild;

/// <summary>An ore at one of its levels: what it does for the guild's members while it burns, and where.</summary>
public sealed class OreInfoData(ORE_TABLE row)
{
    /// <summary>The row itself, for what it costs.</summary>
    public ORE_TABLE AttrData => row;
    public int ID => row.n_ID;
    public int Group => row.n_ORE_GROUP;
    public int Level => row.n_ORE_LEVEL;
    /// <summary>The item whose icon shows the ore.</summary>
    public int ItemID => row.n_ORE_ICON;

    /// <summary>The kinds of stage in which it helps; see <see cref="StageType"/>.</summary>
    public int[] AffectedStageType { get; } = [.. row.s_ORE_STAGE.Split(',').Select(kind => int.Parse(kind, CultureInfo.InvariantCulture))];
    public bool EnableOnChallengeMode => row.n_ORE_CHALLENGE > 0;

    /// <summary>What it gives to every member.</summary>
    public IEnumerable<SKILL_TABLE> SkillAttrDataList => new[] { row.n_ORE_SKILL_1, row.n_ORE_SKILL_2 }.Select(id => Data.SKILL_TABLE_DICT.GetValueOrDefault(id)).OfType<SKILL_TABLE>();
    /// <summary>The skill by which players know the ore.</summary>
    public SKILL_TABLE? MainSkillAttrData => SkillAttrDataList.FirstOrDefault();

    /// <summary>None at the ore's last level.</summary>
    public OreInfoData? NextLevelInfoData => Data.ORE_TABLE_DICT.Values.FirstOrDefault(r => r.n_ORE_GROUP == Group && r.n_ORE_LEVEL == Level + 1) is { } next ? new(next) : null;

    /// <summary>Whether the chimney is high enough for it.</summary>
    public bool IsOpen(NetGuildInfo guild) => guild.PowerTower >= row.n_ORE_VALUE;
}

/// <summary>A fire of the Great Chimney, and what burns in it.</summary>
public sealed class PowerPillarInfoData : PowerPillarState
{
    public PowerPillarInfoData(PowerPillarState told)
    {
        (PillarID, OreID, ExpireTime) = (told.PillarID, told.OreID, told.ExpireTime);
        if (Data.ORE_TABLE_DICT.TryGetValue(OreID, out ORE_TABLE? row)) OreInfo = new(row);
    }

    /// <param name="now">The server's time at which it told of the fire.</param>
    public PowerPillarInfoData(NetPowerPillarInfo told, DateTime now) : this(new PowerPillarState
    {
        PillarID = told.PillarID, OreID = told.OreID, ExpireTime = told.OreID > 0 ? now.AddSeconds(told.OpenTime) : DateTime.MaxValue,
    }) { }

    /// <summary>None while the fire is out.</summary>
    public OreInfoData? OreInfo { get; }
}
