namespace Varno.Engine.Tests;

/// <summary>Writes down every hook it hears, and does what a test asks for in one of them.</summary>
internal sealed class Probe : Component
{
    [OutlivesReset("tests clear it")]
    public static readonly List<string> Heard = [];

    public Action<string>? Does;

    public static string Take()
    {
        string all = string.Join(' ', Heard);
        Heard.Clear();
        return all;
    }

    private void Hear(string hook)
    {
        Heard.Add($"{SceneObject.Name}:{hook}");
        Does?.Invoke(hook);
    }

    protected override void OnCreated() => Hear("created");
    protected override void OnStarted() => Hear("started");
    protected override void OnEnabled() => Hear("enabled");
    protected override void OnDisabled() => Hear("disabled");
    protected override void OnRemoved() => Hear("removed");
    protected override void OnFrame() => Hear("frame");
    protected override void OnLateFrame() => Hear("late");

    /// <summary>Steps with a wait after each; without any, one frame.</summary>
    public IEnumerator<Wait?> Steps(params Wait?[]? waits)
    {
        int step = 0;
        foreach (Wait? wait in waits ?? [null])
        {
            Hear($"step{step++}");
            yield return wait;
        }
        Hear("end");
    }

    /// <summary>An object with a probe below another.</summary>
    public static Probe New(string name, Probe? below = null)
    {
        var o = new SceneObject(name);
        if (below is not null) o.Transform.SetParent(below.Transform);
        return o.Add<Probe>();
    }
}
