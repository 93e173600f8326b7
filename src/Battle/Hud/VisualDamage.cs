namespace Varno.Battle;

/// <summary>The number that rises over whoever was hit.</summary>
public partial class VisualDamage : PoolBaseObject
{
    public enum DamageType
    {
        Normal, Zor, Recover, Reduce, Miss, Resist
    }
}
