namespace Varno.Battle;

/// <summary>The animators and particles of a fighter that stand still in a pause. What ended before it, or changed during it, stays so.</summary>
internal sealed class FrozenParts
{
    private readonly List<(Animator Animator, float Speed)> _animators = [];
    private readonly List<ParticleSystem> _particles = [];
    private readonly List<Animator> _foundAnimators = [];
    private readonly List<ParticleSystem> _foundParticles = [];

    public void Freeze(SceneObject top)
    {
        top.GetAllBelow(_foundAnimators);
        foreach (Animator animator in _foundAnimators)
        {
            if (animator.Speed == 0) continue;
            _animators.RemoveAll(known => known.Animator == animator);
            _animators.Add((animator, animator.Speed));
            animator.Speed = 0;
        }
        top.GetAllBelow(_foundParticles);
        foreach (ParticleSystem system in _foundParticles)
        {
            // Effects freeze by themselves, and a system takes along those below it.
            if (!system.IsPlaying || system.SceneObject.GetAbove<FxBase>() is not null) continue;
            if (system.Transform.Parent?.SceneObject.GetAbove<ParticleSystem>() is not null) continue;
            _particles.Add(system);
            system.Pause();
        }
        _foundAnimators.Clear();
        _foundParticles.Clear();
    }

    public void Free()
    {
        foreach ((Animator animator, float speed) in _animators)
            if (animator.Speed == 0) animator.Speed = speed;
        foreach (ParticleSystem system in _particles) system.Play();
        _animators.Clear();
        _particles.Clear();
    }
}
