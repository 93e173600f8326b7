using System.Diagnostics.CodeAnalysis;

namespace Varno.Game;

/// <summary>Copies of skills, and objects that change their place.</summary>
public static partial class VarnoGameUtility
{
    /// <summary>A copy that may be changed; the table's row stays as it is.</summary>
    public static SKILL_TABLE GetSkillTableByValue(SKILL_TABLE row) => row.Clone();

    /// <inheritdoc cref="GetSkillTableByValue"/>
    public static bool TryGetNewValue(this Dictionary<int, SKILL_TABLE> skills, int id, [NotNullWhen(true)] out SKILL_TABLE? row)
    {
        row = skills.GetValueOrDefault(id)?.Clone();
        return row is not null;
    }

    /// <summary>Takes an object out of its parent and leaves it to the present scene, which takes it along when it ends.</summary>
    public static void SetParentNull(Transform transform)
    {
        transform.SetParent(null);
        Scenes.MoveTo(transform.SceneObject, Scenes.Active);
    }

    public static T AddOrGetComponent<T>(SceneObject o) where T : Component, new() => o.GetOrAdd<T>();

    /// <summary>What draws an object; one that nothing draws gets something.</summary>
    public static Renderer AddOrGetRenderer(SceneObject o) => o.Get<Renderer>() ?? o.Add<MeshRenderer>();
}
