namespace Varno.Content.Heroes;

/// <summary>A barrel that bursts, and two hoops: one rolls ahead, one behind her looks for its place.</summary>
public class Dolia : HeroController
{
    private const float Bursts = 0.2f, Rolls = 0.3f, Lasts = 0.833f, Rests = 0.65f;
    private static readonly Vector3 Waist = new(0, 0.8f, 0);

    protected override void Skills()
    {
        SaysNothingAtFirst();
        Transform waist = ShootPoint(1, 0, Waist.Y);
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("bursts").Speaks().After(Bursts, () =>
        {
            Vector3 here = Here + Waist;
            ShootOne(here);
            ShootLink(here);
        }).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Speaks().After(Rolls, () => Shoot(waist, Ahead, linked: -Ahead)).Ends(Lasts).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
