namespace Varno.Battle;

/// <summary>Keeps the materials that the things of a stage share.</summary>
public sealed class StageMaterialManager : SceneSingleton<StageMaterialManager>
{
    public void Create() => Later.Call();
    public void Clear() => Later.Call();
}
