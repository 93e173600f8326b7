namespace Varno.Game;

/// <summary>Changes the living particles of the system beside it, every frame after they have moved.</summary>
public abstract class ParticleModule : Component
{
    [TemplateField] public ParticleSystem? m_System;

    protected Particle[] m_Particles = [];

    /// <summary>Whether there is anything to do in this frame.</summary>
    protected virtual bool IsReady => true;

    /// <summary>Called with the system; <paramref name="count"/> particles live.</summary>
    protected abstract void Change(ParticleSystem system, int count);

    protected override void OnLateFrame()
    {
        if (!IsReady || (m_System ??= SceneObject.Get<ParticleSystem>()) is not { } system) return;
        if (m_Particles.Length < system.MaxCount) Array.Resize(ref m_Particles, system.MaxCount);
        int count = system.Read(m_Particles);
        Change(system, count);
        system.Write(m_Particles, count);
    }
}

/// <summary>Slows particles down.</summary>
public sealed class ModuleDrag : ParticleModule
{
    [TemplateField] public float m_Drag = 1, m_Mass = 1;
    [TemplateField] public bool m_AngularDrag;

    protected override void Change(ParticleSystem system, int count)
    {
        float left = 1 - m_Drag * GameTime.Delta / m_Mass;
        for (int i = 0; i < count; i++)
        {
            m_Particles[i].Velocity *= left;
            if (m_AngularDrag) m_Particles[i].Rotation *= left;
        }
    }
}

/// <summary>Drives one value of the particles' material over the length of the effect.</summary>
public sealed class ModuleParticleCollapse : Component
{
    private static readonly int _CollapseStrength = Shaders.Id("_CollapseStrength");

    [TemplateField] public Renderer? m_ParticlesRenderer;
    [TemplateField] public SmoothCurve m_CollapseStrength = SmoothCurve.Of(new(0, 1), new(1, 0));
    [TemplateField] public ParticleSystem? m_System;

    protected override void OnLateFrame()
    {
        m_System ??= SceneObject.Get<ParticleSystem>();
        if (m_System is not null) m_ParticlesRenderer?.SharedMaterial.Set(_CollapseStrength, m_CollapseStrength.At(m_System.Time / m_System.Duration));
    }
}
