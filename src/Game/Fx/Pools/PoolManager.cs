namespace Varno.Game;

/// <summary>Hands out what the game needs in numbers and takes it back.</summary>
public sealed partial class PoolManager : SceneSingleton<PoolManager>
{
    public void BackToPool<T>(T t, string itemName) where T : PoolBaseObject => Later.Call();
}
