/*
 * Projects a world object through a camera and moves its own rectangle there, once at start and,
 * with KeepTracking, again each late frame.
 */
namespace Varno.Game;

/// <summary>Keeps a part of the interface where something stands in the world.</summary>
public sealed class GUITrackingHelper : Component
{
    [TemplateField] public bool KeepTracking;

    public Camera? SourceCamera { get; set; }
    public Canvas? TargetCanvas { get; set; }
    public SceneObject? TrackingObject { get; set; }

    protected override void OnStarted() => DoTracking();

    protected override void OnLateFrame()
    {
        if (KeepTracking) DoTracking();
    }

    public void DoTracking()
    {
        if (!Exists(SourceCamera) || !Exists(TrackingObject) || (TargetCanvas ?? SceneObject.GetAbove<Canvas>())?.SceneObject.Rect is not { } canvas) return;
        RectTransform own = SceneObject.Rect!;
        Vector3 seen = SourceCamera.WorldToViewport(TrackingObject.Transform.Position);
        // Viewport coordinates minus the pivot are scaled to the canvas: seen (0.75, 0.5) with
        // pivot (0.5, 0.5) on 1920×1080 gives (480, 0).
        own.AnchoredPosition = (new Vector2(seen.X, seen.Y) - own.Pivot) * canvas.Rect.Size;
    }
}
