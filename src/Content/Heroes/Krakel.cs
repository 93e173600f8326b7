namespace Varno.Content.Heroes;

/// <summary>A bite close by. He also runs at people, takes hold, and gets on with it in the dark.</summary>
public class Krakel : HeroController
{
    private const float Bites = 0.15f, Rests = 0.33f, Holds = 0.45f, CracksAt = 0.1f, ArmsLength = 0.9f;
    private const int Cracks = 4, Opens = 2;

    protected override void Skills()
    {
        On(Occasion.Wins, 0.34f, "win_krakel");
        Strikes(0, "taps", Bites, Rests).AimsAnew();
        SkillPhase cracks = Skill(1, onRelease: true).Aims().KeepsFacing().Pays(Cost.AtStart).Plays("crouched").Speaks()
            .Next("flies").Shows("fxuse_krakel_000").Rushes().Finally(() => StepBack(ArmsLength));
        for (int i = 0; i < Cracks; i++)
        {
            cracks = cracks.Next("cracks").OnlyIf(() => HasCaught).Starts(Darken).After(CracksAt, () => ShootLink(Caught)).Ends(Holds);
            if (i == Opens) cracks.Starts(() => Effect("fxuse_krakel_001", Caught));
        }
        cracks.KeysEndItAfter(0, BreakBy.OtherKeys);
        cracks.Next("slows").OnlyIf(() => HasMet).KeysEndItAfter(0, BreakBy.AnyKey);
    }

    /// <summary>For these two there is nobody else. Others see it only if he holds a rival.</summary>
    private void Darken()
    {
        if (Hero.IsLocalPlayer || CaughtOne is VarnoCharacter) Fight.Now.Moon?.Darken(Holds);
    }
}
