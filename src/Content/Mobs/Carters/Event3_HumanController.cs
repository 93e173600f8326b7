using static Varno.Content.Mobs.EnemyHumanController.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>A Carter who steps out of a door of light, a moment after it has opened.</summary>
public class Event3_HumanController : EnemyHumanController
{
    private const string Door = "fxuse_ch984_Skes_000";
    private const float Opens = 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        FxManager.Instance.PreloadFx(Door, 4);
    }

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Debut);
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(Debut, "stand_loop").Enter(Hide).For(Opens).Then(StepOut);
    }

    protected override void OnGone()
    {
        base.OnGone();
        ModelTransform!.SceneObject.IsOn = true;
    }

    /// <summary>Nothing happens to whoever isn't there yet.</summary>
    public override void SetStun(bool enable, bool bCheckOtherObj)
    {
        if (!Is(Debut)) base.SetStun(enable, bCheckOtherObj);
    }

    private void Hide()
    {
        Stop();
        Motion.IgnoreGravity = true;
        TakePart(ModelTransform!.SceneObject.IsOn = false);
        FxManager.Instance.Play(Door, NowPos, Quaternion.Identity);
    }

    private void StepOut()
    {
        TakePart(ModelTransform!.SceneObject.IsOn = true);
        Motion.IgnoreGravity = false;
        Look?.Appear();
        Go(Idle);
    }
}
