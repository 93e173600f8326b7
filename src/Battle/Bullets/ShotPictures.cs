namespace Varno.Battle;

/// <summary>Draws all shots on their way between two steps, so that they fly evenly on any screen. For everybody else they stay where their last step has led them.</summary>
public sealed class ShotPictures : Component
{
    protected override void OnEnabled() => StartRoutine(GoBack());

    protected override void OnFixedStep()
    {
        foreach (BulletBase shot in Fight.Now.Bullets) shot.Remember();
    }

    protected override void OnLateFrame()
    {
        float part = GameLogicUpdateManager.Instance.StepPhase;
        foreach (BulletBase shot in Fight.Now.Bullets) shot.ShowAhead(part);
    }

    private static IEnumerator<Wait?> GoBack()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            foreach (BulletBase shot in Fight.Now.Bullets) shot.GoBack();
        }
    }
}
