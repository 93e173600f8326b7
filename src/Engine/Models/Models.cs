using System.Numerics;

namespace Varno.Engine;

/// <summary>Numbers that stand for names; the names can be asked back.</summary>
public static class NameHash
{
    private static readonly Dictionary<int, string> Names = [];

    /// <summary>The same number for the same name on every machine, never 0 but for the empty name.</summary>
    public static int Of(string name)
    {
        if (name.Length == 0) return 0;
        uint hash = 2166136261;
        foreach (char c in name) hash = (hash ^ c) * 16777619;
        int value = hash == 0 ? 1 : (int)hash;
        lock (Names) Names.TryAdd(value, name);
        return value;
    }

    /// <summary>The name behind a number that was hashed in this process.</summary>
    public static string? NameOf(int hash)
    {
        lock (Names) return Names.GetValueOrDefault(hash);
    }
}

public sealed record ClipEvent(float Time, string Function, string Text, float Float, int Int, object? Object);

/// <summary>Curves that move the nodes of a model.</summary>
public sealed class AnimationClip
{
    public string Name { get; set; } = "";
    public float Length { get; set; }
    public bool Loops { get; set; }
    public IReadOnlyList<ClipEvent> Events { get; set; } = [];
}

public class AnimatorController
{
    public string Name { get; set; } = "";
    public virtual IEnumerable<AnimationClip> Clips => [];
}

/// <summary>The states of another controller with other clips.</summary>
public sealed class OverrideController : AnimatorController
{
    public OverrideController(AnimatorController source) => Name = source.Name;
    public AnimationClip? this[string clipName] { get => null; set { } }
}

public readonly record struct StateInfo(int Hash, float NormalizedTime, float Length, bool Loops)
{
    public bool IsNamed(string name) => Hash == NameHash.Of(name);
}

/// <summary>Plays states of its controller. The time of a state counts on past 1.</summary>
public sealed class Animator : Component
{
    [TemplateField] public AnimatorController? Controller { get; set; }
    [TemplateField] public float Speed { get; set; } = 1;
    [TemplateField] public bool AnimateOffScreen { get; set; }
    public void Play(int stateHash, int layer = 0) { }
    public void Play(int stateHash, int layer, float normalizedTime) { }
    public void Play(string state, int layer = 0) { }
    public void Evaluate(float seconds) { }
    public StateInfo Current(int layer = 0) => default;
    public AnimationClip? CurrentClip(int layer = 0) => null;
    public float GetFloat(int hash) => 0;
    public void SetFloat(int hash, float value) { }
    public int GetInt(int hash) => 0;
    public void SetInt(int hash, int value) { }
    public bool GetBool(int hash) => false;
    public void SetBool(int hash, bool value) { }
    public void SetTrigger(int hash) { }
    public float GetLayerWeight(int layer) => 1;
    public void SetLayerWeight(int layer, float weight) { }
    public T? GetBehaviour<T>() where T : StateBehaviour => null;
}

/// <summary>Code that runs with a state.</summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, StateInfo state, int layer) { }
    public virtual void OnUpdate(Animator animator, StateInfo state, int layer) { }
    public virtual void OnMove(Animator animator, StateInfo state, int layer) { }
    public virtual void OnExit(Animator animator, StateInfo state, int layer) { }
}

/// <summary>Moves all animators, then aim solvers and springs; the frame loop calls it.</summary>
internal static class Animators { public static void Step() { } }

public sealed class ClipState
{
    public float Time { get; set; }
    public float NormalizedTime { get; set; }
    public float Speed { get; set; } = 1;
}

/// <summary>Plays single clips by name.</summary>
public sealed class ClipPlayer : Component
{
    public IReadOnlyList<string> ClipNames => [];
    public bool IsPlaying => false;
    public void Add(AnimationClip clip, string name) { }
    public void Play(string? name = null) { }
    public void Stop() { }
    public ClipState? this[string name] => null;
}

public sealed record ArmatureEvent(string Name, string Animation);
public sealed class ArmatureSlot
{
    public string Name { get; init; } = "";
    public int DisplayIndex { get; set; }
}

/// <summary>A flat figure of pictures on named nodes.</summary>
public sealed class Armature : Component
{
    public IReadOnlyList<string> AnimationNames => [];
    public void Play(string? name = null, int times = 1) { }
    public void Stop() { }
    public void Reset() { }
    public bool IsPlaying => false;
    public float TotalTime(string name) => 0;
    [TemplateField] public float TimeScale { get; set; } = 1;
    public event Action<string, ArmatureEvent>? Event { add { } remove { } }
    public ArmatureSlot? Slot(string name) => null;
}

/// <summary>Turns a node toward a target after the animators.</summary>
public sealed class AimSolver : Component
{
    public Transform? Target { get; set; }
    [TemplateField] public float Weight { get; set; } = 1;
    [TemplateField] public Vector3 Axis { get; set; } = Vector3.UnitZ;
}

public sealed class WeaponTrail : Component { [TemplateField] public bool Emitting { get; set; } }

/// <summary>Stands in for clothes that swing: the parts hang as the model was made.</summary>
public sealed class Cloth : Component
{
    [TemplateField] public float BlendWeight { get; set; } = 1;
    public Vector3 ExternalAcceleration { get; set; }
    public ReadOnlySpan<Vector3> Vertices => [];
}

/// <summary>Models by name: a rig of nodes with solids on them, ready to copy.</summary>
public static class ModelLibrary { public static SceneObject? Build(string name) => null; }
