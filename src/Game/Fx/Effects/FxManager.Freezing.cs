namespace Varno.Game;

/// <summary>Knows all that runs, so that a battle's effects stand still with it.</summary>
public sealed partial class FxManager
{
    private readonly List<FxBase> listActiveFxBase = [];
    private readonly List<ParticleSystem> listActiveParticleSystem = [];

    public void RegisterFxBase(FxBase tFxBase)
    {
        listActiveFxBase.Remove(tFxBase);
        listActiveFxBase.Add(tFxBase);
    }

    public void RegisterFxBase(ParticleSystem tParticleSystem)
    {
        if (!listActiveParticleSystem.Contains(tParticleSystem)) listActiveParticleSystem.Add(tParticleSystem);
    }

    public void UnRegisterFxBase(FxBase tFxBase) => listActiveFxBase.Remove(tFxBase);
    public void UnRegisterFxBase(ParticleSystem tParticleSystem) => listActiveParticleSystem.Remove(tParticleSystem);

    /// <summary>Ends what still plays on an object that leaves: the next one who is made of it has nothing to do with that.</summary>
    public void EndOn(Transform gone)
    {
        for (int i = listActiveFxBase.Count - 1; i >= 0; i--)
            if (i < listActiveFxBase.Count && listActiveFxBase[i].Transform.IsBelow(gone)) listActiveFxBase[i].BackToPool();
    }

    /// <summary>Ends what somebody shows anywhere in the world.</summary>
    public void EndOf(object by)
    {
        for (int i = listActiveFxBase.Count - 1; i >= 0; i--)
            if (i < listActiveFxBase.Count && listActiveFxBase[i].By == by) listActiveFxBase[i].BackToPool();
    }

    /// <summary>Ends all that plays in the world: its stage is over.</summary>
    public void EndAll()
    {
        for (int i = listActiveFxBase.Count - 1; i >= 0; i--)
            if (i < listActiveFxBase.Count) listActiveFxBase[i].BackToPool();
    }

    /// <summary>Holds everything that plays, or lets go on what was held.</summary>
    public void LockFx(bool bLock)
    {
        listActiveFxBase.RemoveAll(static fx => !Exists(fx));
        listActiveParticleSystem.RemoveAll(static s => !Exists(s));
        foreach (FxBase fx in listActiveFxBase) fx.Freeze(bLock);
        Freeze(listActiveParticleSystem, bLock);
    }

    /// <summary>What had ended before the pause stays ended after it.</summary>
    internal static void Freeze(List<ParticleSystem> systems, bool on)
    {
        foreach (ParticleSystem s in systems)
            if (on) s.Pause(children: false);
            else if (s.IsPaused) s.Play(children: false);
    }

    /// <summary>Starts or stops particle systems that belong to no effect, such as those of a bullet.</summary>
    public void UpdateFx(ParticleSystem[] p_fxArray, bool p_active, ParticleStop particleSystemStopBehavior = ParticleStop.Emitting)
    {
        foreach (ParticleSystem s in p_fxArray)
            if (p_active)
            {
                RegisterFxBase(s);
                s.Rewind(children: false);
                s.Play(children: false);
            }
            else
            {
                UnRegisterFxBase(s);
                s.Stop(children: false, particleSystemStopBehavior);
            }
    }
}
