namespace Varno.Game;

/// <summary>Tiri on dialogs and in empty lists: she breathes, blinks and looks around.</summary>
public sealed class TiriFigure : Component
{
    /// <summary>Whether she wears her glasses, as where she counts and measures.</summary>
    [TemplateField] public bool WithGlasses { get; set; }

    [Bound] private Armature _body = null!;

    protected override void OnCreated() => SceneObject.GetOrAdd<TheOnlyTiri>();

    protected override void OnStarted()
    {
        _body.Transform.LocalScale = new(SceneObject.Rect!.Rect.Height / _body.SceneObject.Rect!.SizeDelta.Y);
        WearGlasses(_body, WithGlasses);
        _body.Play(times: 0);
    }

    internal static void WearGlasses(Armature body, bool wears) => body.Transform.FindDeep("Glasses")!.SceneObject.IsOn = wears;
}

/// <summary>There is only one Tiri: when she comes along with a dialog, she is away from the page below it.</summary>
public sealed class TheOnlyTiri : Component
{
    private static readonly List<TheOnlyTiri> All = [];

    static TheOnlyTiri() => Statics.OnReset(All.Clear);

    protected override void OnEnabled()
    {
        All.Add(this);
        ShowLast();
    }

    protected override void OnDisabled()
    {
        All.Remove(this);
        ShowLast();
    }

    private static void ShowLast()
    {
        TheOnlyTiri? seen = null;
        foreach (TheOnlyTiri t in All)
            if (seen is null || !t.LiesBelow(seen)) seen = t;
        foreach (TheOnlyTiri t in All) t.SceneObject.GetOrAdd<CanvasGroup>().Alpha = ReferenceEquals(t, seen) ? 1 : 0;
    }

    /// <summary>A list that runs empty calls for her while what came out of it is still on show above.</summary>
    private bool LiesBelow(TheOnlyTiri other) =>
        Page is { } own && other.Page is { } above && own.Parent == above.Parent && own.SiblingIndex < above.SiblingIndex;

    private Transform? Page => SceneObject.GetAbove<VarnoUIBase>(includeOff: true)?.Transform;
}
