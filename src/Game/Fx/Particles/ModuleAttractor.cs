namespace Varno.Game;

/// <summary>Draws every particle toward a point of its own.</summary>
public abstract class AttractorModule : ParticleModule
{
    [TemplateField] public SmoothCurve m_Falloff = SmoothCurve.Of(new(0, 10), new(5, 0));
    [TemplateField] public SmoothCurve m_ForceOverEmitterDuration = SmoothCurve.Of(new(0, 0), new(1, 1));
    /// <summary>From and to: how strongly single particles follow.</summary>
    [TemplateField] public Vector2 m_ForceRange = new(0.5f, 1);
    [TemplateField] public int m_RandomSeed = 10;

    private float[] m_ForceArray = [];
    private (int Seed, Vector2 Range) _drawn;

    /// <summary>Where the particle of that number is drawn to.</summary>
    protected abstract Vector3 PointFor(int particle);

    protected override void Change(ParticleSystem system, int count)
    {
        if (m_ForceArray.Length < system.MaxCount || _drawn != (m_RandomSeed, m_ForceRange)) FillForceArray(system.MaxCount);
        float force = GameTime.Delta * m_ForceOverEmitterDuration.At(system.Time), farthest = m_Falloff.Keys is [.., var last] ? last.Y : 0;
        for (int i = 0; i < count; i++)
        {
            Vector3 to = PointFor(i) - system.PlaceOf(m_Particles[i]);
            system.Push(ref m_Particles[i], to * (m_Falloff.At(Math.Clamp(to.Length(), 0, farthest)) * force * m_ForceArray[i]));
        }
    }

    private void FillForceArray(int count)
    {
        if (m_ForceArray.Length < count) m_ForceArray = new float[count];
        Seeded(() =>
        {
            for (int i = 0; i < m_ForceArray.Length; i++) m_ForceArray[i] = LooseRandom.Range(m_ForceRange.X, m_ForceRange.Y);
        });
        _drawn = (m_RandomSeed, m_ForceRange);
    }

    /// <summary>Draws from the module's own seed: the same every time, and nobody else's chance changes.</summary>
    protected void Seeded(Action draw)
    {
        ulong state = LooseRandom.State;
        LooseRandom.Seed(m_RandomSeed);
        draw();
        LooseRandom.State = state;
    }
}

/// <summary>Draws all particles to one place.</summary>
public sealed class ModuleAttractor : AttractorModule
{
    [TemplateField] public Transform? m_Attractor;

    protected override bool IsReady => Exists(m_Attractor);
    protected override Vector3 PointFor(int particle) => m_Attractor!.Position;
}
