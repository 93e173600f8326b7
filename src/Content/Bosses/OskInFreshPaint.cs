namespace Varno.Content.Bosses;

/// <summary>Osk, freshly painted and in a hurry to dry: where he lands, paint flies.</summary>
public sealed class OskInFreshPaint : Osk
{
    protected override void Pound()
    {
        base.Pound();
        Effect("fxuse_osk_paint", NowPos);
    }
}
