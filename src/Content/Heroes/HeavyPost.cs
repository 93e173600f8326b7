namespace Varno.Content.Heroes;

/// <summary>Two parcels and a beam from the stove door; only the beam costs. Or he opens everything at once.</summary>
public class HeavyPost : HeroController
{
    /// <summary>The beam's light gathers as soon as he turns.</summary>
    private const float Gathers = 0.01f, Rests = 0.7f, Opens = 1.5f, Every = 0.3f;

    private static readonly string[] Cannons = ["L Cannon", "R Cannon"];

    private bool _isArmed;

    protected override void Skills()
    {
        foreach (string cannon in Cannons) Brings(cannon, Occasion.Wins);
        Transform hand = ShootPoint(0, 0.5f, 1), chest = ShootPoint(1, 0.5f, 0.9f);
        // He hands out parcels in passing. Only for the beam he stands still.
        for (int step = 0; step < 2; step++)
            Release(0, () =>
            {
                ShootNow(0, hand);
                Arm(true);
            }, step);
        Skill(0, step: 2, onRelease: true).Aims().Holds(Cannons).Starts(() => PlayVoiceSE(Voice.SKILL3)).At(Gathers, () => ShootStep(chest)).KeysEndItAfter(Rests, BreakBy.AnyKey);
        SkillPhase bursts = Skill(1).KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Holds(Cannons).Speaks().Next("bursts").Hits().Ends(Opens - 0.05f);
        for (float at = 0; at < Opens; at += Every) bursts.After(at, () => Effect("fxuse_heavypost_000", Hero.Transform));
        bursts.Next("slows").KeysEndItAfter(0, BreakBy.AnyKey);
    }

    /// <summary>Both arms are ready for a parcel.</summary>
    private void Arm(bool on)
    {
        _isArmed = on;
        foreach (string cannon in Cannons)
            if (Transform.FindDeep(cannon) is { } worn) worn.SceneObject.IsOn = on;
    }

    /// <summary>Until he lowers them, or does something else.</summary>
    protected override void OnLogicUpdate()
    {
        if (!_isArmed || HasNoHand) return;
        // His skills look after them themselves.
        if (Hero.CurrentActiveSkill is 0 or 1) _isArmed = false;
        else Arm(false);
    }

    protected override void PutAway()
    {
        if (_isArmed) Arm(false);
    }
}
