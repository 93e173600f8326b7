namespace Varno.Game;

/// <summary>The line that warns of an attack: a band of light with arrows running along it.</summary>
internal static class AimLine
{
    private const float Thickness = 0.3f, ArrowSpeed = 3.4f, BehindStart = 2.4767f, MostBehind = 2;

    public static void Lay(Transform line, ParticleSystem arrow, float distance, Color arrowColor, Color lineColor, float scl)
    {
        arrow.Stop(how: ParticleStop.EmittingAndClear);
        line.LocalScale = new(1, Thickness * scl, 1);
        arrow.Transform.LocalScale = new(scl);
        LineRenderer band = line.SceneObject.Get<LineRenderer>()!;
        band.Count = 2;
        (band[0], band[1]) = (Vector3.Zero, new(distance, 0, 0));
        band.StartColor = band.EndColor = lineColor;
        band.StartWidth = band.EndWidth = Thickness * scl;
        // Just long enough to reach the end.
        arrow.StartLifetime = distance / ArrowSpeed / scl;
        // They come out of the fighter who aims, never from behind him, and don't shoot beyond the end.
        if (arrow.SceneObject.Get<ParticleRenderer>() is { } picture) picture.Pivot = new(-Math.Min(arrow.StartLifetime / BehindStart, MostBehind), 0, 0);
        arrow.StartColor = arrowColor;
        arrow.Play();
    }
}
