namespace Varno.Game.Heroes;

/// <summary>Lets a hero on display blink now and then.</summary>
public sealed class CharacterAnimatonRandWink : Component
{
    private const int Percent = 34;
    private static readonly int Wink = NameHash.Of("wink");

    public void Setup(Animator animator)
    {
        StopAllRoutines();
        StartRoutine(Blink(animator));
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
