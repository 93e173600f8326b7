using static Varno.Content.Bosses.Osk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Osk, freshly painted, with one colour for each side, and in a hurry to dry: where he lands, paint flies, and runs down the picture. He stands there for a while before he bursts.</summary>
public sealed class OskInFreshPaint : Osk
{
    private const string Splashes = "fxcamera_paint";
    private const float Drips = 0.9f;

    protected override void Statuses()
    {
        base.Statuses();
        Dies(Dead, "hurt_loop").For(Drips).Then(1);
        Cracks(On(Dead, 1, "dead"));
    }

    /// <summary>One sees the side that he turns to the street.</summary>
    protected override void UpdateDirection(int force = 0)
    {
        base.UpdateDirection(force);
        Look?.UpdateTex(Side > 0 ? -1 : 0);
    }

    /// <summary>Wet feet throw no sparks.</summary>
    protected override void LeaveGround() { }

    protected override void Pound()
    {
        base.Pound();
        Effect("fxuse_osk_paint", NowPos);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_EFFECT_CTRL, true, Splashes);
    }
}
