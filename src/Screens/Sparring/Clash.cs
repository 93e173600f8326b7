namespace Varno.Screens.Sparring;

/// <summary>A plate comes from above, and its twin from below. Where they meet it flashes, and the twin bursts away.</summary>
internal static class Clash
{
    /// <summary>Where a plate waits, out of the picture.</summary>
    public const float Far = 900;
    private const float Flash = 1, Strength = .6f, Least = 2, Most = 3.5f;

    /// <param name="height">Where they meet, seen from the plate's own place.</param>
    public static void Play(Component screen, SceneObject plate, Image light, float drop, Action over, Action? met = null, float height = 0)
    {
        SceneObject twin = plate.Copy(plate.Transform.Parent);
        CanvasGroup group = twin.GetOrAdd<CanvasGroup>();
        Come(Far);
        Tweens.Value(screen, Far, 0, drop, Come).With(Ease.QuadIn).IgnoreTimeScale().OnComplete(() =>
        {
            met?.Invoke();
            Tweens.Value(screen, 1, 0, Flash, Burst).IgnoreTimeScale().OnComplete(() =>
            {
                EngineObject.Remove(twin);
                over();
            });
        });

        void Come(float away) => (plate.Transform.LocalPosition, twin.Transform.LocalPosition) = (new(0, height + away, 0), new(0, height - away, 0));

        void Burst(float left)
        {
            (light.Color, group.Alpha) = (Color.White.Fade(left), Strength * left);
            twin.Transform.LocalScale = new(float.Lerp(Most, Least, left));
        }
    }
}
