namespace Varno.Game;

/// <summary>Tells a material where the first eight particles are, so that what it shows melts there.</summary>
public class MeltingParticles : ParticleModule
{
    private const int Fed = 8;
    private static readonly int Positions = Shaders.Id("_ParticlePositions"), Sizes = Shaders.Id("_ParticleSizes"), Alphas = Shaders.Id("_ParticleAlpha"), Reds = Shaders.Id("_ParticleRed");

    [TemplateField] public Renderer? m_ParticlesRenderer;

    /// <summary>Four numbers for each particle; the last is 0.</summary>
    private readonly float[] m_ParticlePositions = new float[4 * Fed], m_ParticleSizes = new float[Fed], m_ParticleAlpha = new float[Fed], m_ParticleRed = new float[Fed];

    protected override void Change(ParticleSystem system, int count)
    {
        // Of fewer particles, the last ones stay where they were.
        for (int i = 0; i < Math.Min(count, Fed); i++)
        {
            Particle p = m_Particles[i];
            system.PlaceOf(p).CopyTo(m_ParticlePositions, 4 * i);
            (m_ParticleSizes[i], m_ParticleAlpha[i], m_ParticleRed[i]) = (p.Size, p.Color.A, p.Color.R);
        }
        if (m_ParticlesRenderer?.SharedMaterial is not { } material) return;
        material.Set(Positions, m_ParticlePositions);
        material.Set(Sizes, m_ParticleSizes);
        material.Set(Alphas, m_ParticleAlpha);
        material.Set(Reds, m_ParticleRed);
        Feed(material, system.Time / system.Duration);
    }

    /// <summary>More values, at a point of the system's round from 0 to 1.</summary>
    protected virtual void Feed(Material material, float round) { }
}

/// <summary>The same for a thing that melts as a whole, in step with its particles.</summary>
public sealed class MeltingObject : MeltingParticles
{
    private static readonly int Cutoff = Shaders.Id("_CutoffThreshold"), Collapse = Shaders.Id("_CollapseStrength"), Emission = Shaders.Id("_EmissionStrength");

    [TemplateField] public SmoothCurve m_CutoffValue = SmoothCurve.Of(new(0, 1), new(1, 0)), m_CollapseStrength = SmoothCurve.Of(new(0, 1), new(1, 0));
    [TemplateField] public SmoothCurve m_EmissionStrength = SmoothCurve.Of(new(0, 0.5f), new(1, 1));

    protected override void Feed(Material material, float round)
    {
        material.Set(Cutoff, m_CutoffValue.At(round));
        material.Set(Collapse, m_CollapseStrength.At(round));
        material.Set(Emission, m_EmissionStrength.At(round));
    }
}
