namespace Varno.Game;

/// <summary>An aim line that belongs to a scene and hides itself when its time is over.</summary>
public sealed class SwingTarget : Component
{
    [TemplateField] public Transform Line_Object = null!;
    [TemplateField] public ParticleSystem Arrow_Object = null!;
    [TemplateField] public float fShowTime = 999;

    private LineRenderer LineR = null!;

    protected override void OnStarted()
    {
        LineR = Line_Object.SceneObject.Get<LineRenderer>()!;
        Arrow_Object.Stop();
    }

    protected override void OnFrame()
    {
        if (fShowTime <= 0 || (fShowTime -= GameTime.Delta) > 0) return;
        Show(false);
        Arrow_Object.Stop();
    }

    private void Show(bool on) => Line_Object.SceneObject.IsOn = Arrow_Object.SceneObject.IsOn = on;

    public void SetLine_Pos(Vector3 Source, Vector3 Target)
    {
        LineR[0] = new(Target.X, Target.Z, -Target.Y);
        LineR[1] = new(Source.X, Source.Z, -Source.Y);
    }

    public void SetLine_Pos(Vector3 Source, Vector3 Targe, Color mcol, float scl)
    {
        var way = new Vector2(Targe.X - Source.X, Targe.Y - Source.Y);
        Quaternion ahead = Rotations.Euler(0, 0, FloatMath.SignedAngle(Vector2.UnitX, way));
        foreach (Transform t in (ReadOnlySpan<Transform>)[Line_Object, Arrow_Object.Transform]) (t.LocalPosition, t.LocalRotation) = (Source, ahead);
        AimLine.Lay(Line_Object, Arrow_Object, way.Length(), mcol, mcol, scl);
    }
}
