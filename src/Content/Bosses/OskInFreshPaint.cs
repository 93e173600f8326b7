namespace Varno.Content.Bosses;

/// <summary>Osk, freshly painted and in a hurry to dry: where he lands, paint flies, and runs down the picture.</summary>
public sealed class OskInFreshPaint : Osk
{
    private const string Splashes = "fxcamera_paint";

    protected override void Pound()
    {
        base.Pound();
        Effect("fxuse_osk_paint", NowPos);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, true, Splashes);
    }
}
