namespace Varno.Battle;

/// <summary>The buffs of one fighter.</summary>
public partial class PerBuffManager
{
    /// <summary>The gauge that some skills spend.</summary>
    public int nMeasureNow, nMeasureMax;
}
