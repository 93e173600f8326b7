namespace Varno.Battle;

/// <summary>Places a foe where it stands, and another one only when that has gone.</summary>
public sealed class EnemySpawner : Component
{
    /// <summary>The foe's row.</summary>
    [TemplateField] public int EnemyLoaderIdx;

}
