namespace Varno.Game.Heroes;

/// <summary>Lets a hero on display blink now and then.</summary>
public sealed class CharacterAnimationRandWink : Component
{
    private const int Percent = 34;
    private static readonly int Wink = NameHash.Of("wink");

    private Animator? _animator;

    public void Setup(Animator animator)
    {
        _animator = animator;
        StopAllRoutines();
        if (IsWorking) OnEnabled();
    }

    /// <summary>Also once a hidden hero shows again.</summary>
    protected override void OnEnabled()
    {
        if (_animator is not null) StartRoutine(Blink(_animator));
    }

    private static IEnumerator<Wait?> Blink(Animator animator)
    {
        yield return CoroutineDefine._1sec;
        while (EngineObject.Exists(animator))
        {
            if (LooseRandom.Range(0, 100) >= 100 - Percent)
            {
                animator.SetTrigger(Wink);
                yield return CoroutineDefine._1sec;
            }
            yield return CoroutineDefine._1sec;
        }
    }
}
