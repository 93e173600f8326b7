namespace Varno.Game;

/// <summary>An explosion as large as its first parameter says.</summary>
public class FxExplosion : FxBase
{
    /// <summary>The part that grows.</summary>
    [TemplateField] public ParticleSystem? explosion;

    public override void Active(params object[] p_params)
    {
        if (explosion is not null && p_params is [IConvertible size, ..]) explosion.StartSize = Convert.ToSingle(size, System.Globalization.CultureInfo.InvariantCulture);
        base.Active(p_params);
    }
}
