namespace Varno.Battle;

public sealed partial class Phase
{
    /// <summary>Fills that slot's magazine and shoots as its row says, as long as this phase lasts or the magazine does.</summary>
    public Phase Spends(int slot, Action shot) => Enter(() => Owner.FillMagazine(slot)).Each(() => Owner.PassMagazine(slot, shot));
}
