namespace Varno.Game.Controls;

/// <summary>What input alone doesn't tell about a hero: timers, magazines, the weapon in hand, buffs.</summary>
public partial class VcSyncData
{
    /// <summary>What another snapshot has that this one has not.</summary>
    public int MakeRuntimeDiff(VcSyncData other) => Later.Call<int>();
    public void RecordByRuntimeDiff(BinaryWriter writer, int mask) => Later.Call();
    public void CombineRuntimeDiff(BinaryReader reader) => Later.Call();
    /// <summary>A copy whose timers stand at 0.</summary>
    public VcSyncData CopyWithoutTimers() => Later.Call<VcSyncData?>() ?? new();
}
