namespace Varno.Game;

/// <summary>The smallest pooled object: wanders off along x and comes back by itself.</summary>
public sealed class PoolSimple : PoolBaseObject
{
    private const string ItemName = "simpleobject";

    public override void BackToPool() => PoolManager.Instance.BackToPool(this, ItemName);

}
