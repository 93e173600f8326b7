namespace Varno.Game;

/// <summary>The guild's siege.</summary>
public sealed class CrusadeSystem : Singleton<CrusadeSystem>
{
    /// <summary>Raised once, after the next answer.</summary>
    public event Action? OnRetrieveCrusadeInfoOnceEvent;

    /// <summary>Whether a siege is on.</summary>
    public bool HasEvent { get; private set; }

    public void RetrieveCrusadeInfo()
    {
        Later.Call();
        Action? once = OnRetrieveCrusadeInfoOnceEvent;
        OnRetrieveCrusadeInfoOnceEvent = null;
        once?.Invoke();
    }
}
