namespace Varno.Content.Heroes;

/// <summary>He shoots, and Stopp does the same from where he lies.</summary>
public class CH134_Controller : HeroController
{
    private const float Shoots = 0.19f, Lasts = 0.625f, Rests = 0.5f, Behind = 1.1f, Lies = 0.25f;

    protected override void Skills()
    {
        Throws(0, Shoots, Lasts, Rests).Acts(Shoots, CallStopp);
        Throws(1, Shoots, Lasts, Rests, onRelease: false).Acts(Shoots, CallStopp);
    }

    private void CallStopp() => SummonLink(_refEntity.Transform.Position - Behind * Ahead + Lies * Vector3.UnitY);
}
