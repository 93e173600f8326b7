using System.Numerics;

namespace Varno.Engine;

/// <summary>Draws the particles of the system beside it.</summary>
public sealed class ParticleRenderer : Renderer
{
    private static readonly int Collapse = Shaders.Id("_CollapseStrength");

    /// <summary>Whether hot air is seen at all: it needs a copy of the picture in each frame.</summary>
    public static bool ShowsHeat { get; set; } = true;

    static ParticleRenderer() => Statics.OnReset(() => ShowsHeat = true);

    private ParticleSystem? _system;

    /// <summary>Moves the pictures, in sizes of the single particle.</summary>
    [TemplateField] public Vector3 Pivot { get; set; }

    private ParticleSystem? System => _system ??= SceneObject.Get<ParticleSystem>();

    /// <inheritdoc/>
    public override Bounds Bounds => new(Transform.Position, System is { Count: > 0 } s ? new(s.Reach * 2, s.Reach * 2, 0) : default);

    internal override void Draw(Camera camera)
    {
        if (System is not { Count: > 0 } system) return;
        FlatSpace space = system.Space;
        var painter = new SparkPainter(camera, space);
        Palette colors = system.Colors;
        Vector3 pivot = space.ToWorld(Pivot) - space.Origin;
        // The material can pull all of them together: 1 leaves them where they are.
        float spread = Value(Collapse, Vector4.One).X;
        Effect effect = system.Effect;
        // In the order of the parts, as the text lists them: what comes later lies above.
        for (int i = 0; i < effect.Parts.Length; i++)
        {
            EffectPart part = effect.Parts[i];
            if (part.Bends && !ShowsHeat) continue;
            SceneryLook? usual = Quads.Look;
            if (part.Bends) Quads.Look = SceneryLook.HotAir(camera);
            bool world = system.InWorld(part);
            Palette own = part.Colors?.Colors ?? colors;
            foreach (ref readonly Particle p in system.Living)
                if (p.Part == i) painter.Draw(part, p, Vector3.Lerp(space.Origin, world ? p.Position : space.ToWorld(p.Position), spread) + pivot * p.Size, world, own);
            Quads.Look = usual;
        }
    }
}
