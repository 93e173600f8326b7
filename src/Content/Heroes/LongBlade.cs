namespace Varno.Content.Heroes;

/// <summary>Two lunges with the long blade, and a roll between them. After a shot he cuts his way there.</summary>
public class LongBlade : HeroController
{
    private const float Winds = 0.4f, Lunge = 0.1f, Roll = 0.3f, Rests = 0.2f, Sticks = 0.3f, Draws = 0.1f, Steps = 0.3f, CutRests = 0.15f;

    protected override void Skills()
    {
        Transform hand = ShootPoint(1, 0.4f, 1);
        Skill(0).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("raises").Holds("Blade").Trails("winds_longblade").Speaks().Ends(Winds)
            .Next("flies").Hits().PausesOnHit(Sticks).Trails("rush_longblade").Always(() => Lunges(1)).Ends(Lunge)
            .Next("spins").Always(() => Lunges(1.5f)).Ends(Roll)
            .Next("flies").Hits(byLink: true).PausesOnHit(Sticks).Trails("rush_longblade").Shows("fxuse_longblade_000").Always(() => Lunges(2)).Ends(Lunge).Finally(() => Hero.SetSpeed(0, 0))
            .Next("slows").KeysEndItAfter(Rests, BreakBy.AnyKey);
        // The shot goes in passing, whatever he does.
        Release(1, () => ShootNow(1, hand));
        Skill(1, step: 1).Aims().KeepsFacing().Plays("raises").Holds("Blade").Starts(() => PlayVoiceSE(Voice.SKILL3)).Ends(Draws)
            .Next("flies").Trails("runs_longblade").Always(() => Lunges(0.5f)).Ends(Steps).Finally(() => Hero.SetSpeed(0, 0))
            .Next("sweeps").After(0, () =>
            {
                ShootOne(Middle + Hero.ShootDirection, Hero.ShootDirection);
                OpenNextStep();
            }).KeysEndItAfter(CutRests, BreakBy.AnyKey);
    }

    private void Lunges(float faster) => Hero.SetSpeed((int)(faster * (int)Hero.direction * Motion.WalkSpeed), 0);
}
