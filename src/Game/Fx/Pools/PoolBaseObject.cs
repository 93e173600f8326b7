namespace Varno.Game;

/// <summary>The base of everything that is used again instead of being made anew.</summary>
public abstract class PoolBaseObject : Component
{
    /// <summary>The pool that it belongs to.</summary>
    [TemplateField] public string itemName = "";

    /// <summary>Whether it waits in its pool; what waits there can't be given back once more.</summary>
    public bool IsParked { get; internal set; }

    /// <summary>Called as it leaves the pool: it begins a new life.</summary>
    public virtual void ResetStatus() { }

    public virtual void BackToPool() => PoolManager.Instance.BackToPool(this, itemName);
}
