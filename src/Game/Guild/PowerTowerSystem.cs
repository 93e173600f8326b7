namespace Varno.Game.Guild;

/// <summary>The guild's Great Chimney and the ore that it burns.</summary>
public sealed class PowerTowerSystem : Singleton<PowerTowerSystem>
{
    /// <summary>Forgets what the last login knew of it.</summary>
    public void ClearCacheList() => Later.Call();

    /// <summary>Asks which ores burn.</summary>
    public void ReqGetPowerPillarInfo() => Later.Call();
}
