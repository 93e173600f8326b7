namespace Varno.Screens.Challenges;

/// <summary>Lets a picture slip and flicker now and then for about a second, like a copy from an old tape.</summary>
public sealed class OldTape : Component
{
    private const int ChanceToBegin = 30, Hold = 30;
    private const float Slip = 7, Squeeze = 0.04f;

    [Bound] private Image imgBossHead = null!;
    [Bound] private Image tape = null!;

    private Routine? _run;

    internal Image Head => imgBossHead;

    /// <summary>Of a copy, or of somebody who is himself.</summary>
    public void Play(bool isCopy)
    {
        StopRoutine(_run);
        Show(false);
        _run = isCopy ? StartRoutine(Flicker()) : null;
    }

    protected override void OnDisabled() => Show(false);

    private IEnumerator<Wait?> Flicker()
    {
        while (true)
        {
            for (int rest = LooseRandom.Range(5, 10), seconds = 0; seconds <= rest || LooseRandom.Range(0, 100) >= ChanceToBegin; seconds++) yield return Wait.Seconds(1);
            for (int frames = LooseRandom.Range(45, 75); frames > 0; frames--)
            {
                // Some pictures of it stay as they are.
                if (frames % Hold != 0) Show(LooseRandom.Range(0, 2) == 0);
                yield return null;
            }
            Show(false);
        }
    }

    private void Show(bool slips)
    {
        Transform head = imgBossHead.Transform;
        head.LocalPosition = head.LocalPosition with { X = slips ? LooseRandom.Range(-Slip, Slip) : 0 };
        head.LocalScale = new(1, slips ? 1 + LooseRandom.Range(-Squeeze, Squeeze) : 1, 1);
        tape.SceneObject.IsOn = slips;
        tape.Transform.LocalScale = new(LooseRandom.Range(0, 2) * 2 - 1, LooseRandom.Range(0, 2) * 2 - 1, 1);
    }
}
