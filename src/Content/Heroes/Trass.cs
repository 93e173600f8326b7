namespace Varno.Content.Heroes;

/// <summary>She waits, takes no harm, and snaps. Her kick goes a long way, and whoever it meets gets another one from above.</summary>
public class Trass : HeroController
{
    private const float Waits = 0.3f, Snaps = 0.25f, SlideTime = 0.5f, Faster = 4, Springs = 9, SpringTime = 0.2f, Drops = -14, DropTime = 0.25f, Sticks = 0.1f, Leg = 1;

    protected override void Skills()
    {
        Brings("Blade", Occasion.Arrives);
        Brings("Rope", Occasion.Leaves);
        // Nothing hurts her until she stands again. Whoever tries while she runs has snapped the trap.
        bool isHit = false, hasSnapped = false;
        Skill(0).KeepsFacing().Plays("crouched").Trails("guards_trass").Starts(() =>
        {
            Says(0);
            (isHit, hasSnapped) = (false, false);
        }).Parries(static () => { }).Ends(Waits)
            .Next("flies").Holds("Blade").Hits().Parries(() => isHit = true).Shows("fxuse_trass_000").Each(() =>
            {
                if (!Hero.IsInGround()) Hero.IgnoreGravity = true;
                Hero.SetSpeed((int)(Faster * (int)Hero.direction * Motion.DashSpeed), 0);
                if (!isHit || hasSnapped) return;
                hasSnapped = true;
                ShootLink(Here);
            }).Ends(Snaps).Finally(() => Hero.SetSpeed(0, 0))
            .Next("slows").Parries(static () => { }).SlidesOut(SlideTime).KeysEndItAfter(0, BreakBy.AnyKey).Finally(TurnBack)
            .Next("closes").KeepsFalling().KeysEndItAfter(0, BreakBy.AnyKey);
        Skill(1).Aims().KeepsFacing().Plays("winds").Speaks()
            .Next("kicks").Shows("fxuse_trass_001").Rushes().Finally(GlideOn)
            .Next("kicks").OnlyIf(() => HasMet).Starts(() =>
            {
                StepBack(Leg);
                Effect("fxuse_trass_002", Caught + Vector3.UnitY);
            }).Ends(Sticks)
            .Next("hops").OnlyIf(() => HasMet).Flies(0, Springs, SpringTime)
            .Next("kicks").OnlyIf(() => HasMet).Starts(() => ShootLink(Caught)).Flies(0, Drops, DropTime);
    }

    /// <summary>She turns round to those through whom she has run, if there are any. On a ride she hasn't run past anybody.</summary>
    private void TurnBack()
    {
        if (!HasMet && Hero.refRideBaseObj is not null) return;
        float way = HasMet ? Caught.X - Here.X : -(int)Hero.direction;
        Hero.direction = way < 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        Hero.UpdateDirection();
    }
}
