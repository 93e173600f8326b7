namespace Varno.Battle;

/// <summary>An area that hits whoever is in it.</summary>
public partial class CollideBullet : PoolBaseObject
{
    /// <summary>It is in play.</summary>
    public bool IsActivate { get; set; }
}
