namespace Varno.Game;

/// <summary>An aim line out of the pool. Whoever plays it lays it out right afterwards.</summary>
public sealed class psSwingTarget : FxBase
{
    [TemplateField] public Transform Line_Object = null!;
    [TemplateField] public ParticleSystem Arrow_Object = null!;

    /// <summary>From the effect's place along its x axis; it goes after <paramref name="lefttime"/> seconds.</summary>
    public void SetEffect(float distance, Color mAcol, Color mbg, float lefttime, float scl)
    {
        AimLine.Lay(Line_Object, Arrow_Object, distance, mAcol, mbg, scl);
        BackIn(lefttime);
    }
}
