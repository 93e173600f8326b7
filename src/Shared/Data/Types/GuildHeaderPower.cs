namespace Varno.Shared;

/// <summary>What the leader lets the guild's officers do.</summary>
[Flags]
public enum GuildHeaderPower : short
{
    None = 0, Apply = 1, Invite = 2, TowerSwitch = 4, TowerLevelup = 8, OreLevelup = 16, KickMember = 32,
}
