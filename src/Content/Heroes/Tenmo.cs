namespace Varno.Content.Heroes;

/// <summary>A wave from both hands. After a deep breath they are larger for a while.</summary>
public class Tenmo : HeroController
{
    private const float Pushes = 0.16f, PushTime = 0.833f, Breathes = 0.35f, BreathTime = 0.867f, Rests = 0.36f;

    protected override void Skills()
    {
        Transform hands = ShootPoint(0, 0.5f, 0.95f);
        Wave(0, Voice.SKILL1, "fxuse_tenmo_002", "fxuse_tenmo_000");
        Wave(1, Voice.SKILL3, "fxuse_tenmo_003", "fxuse_tenmo_004");
        Skill(1).KeepsFacing().Pays(Cost.ByHand).Plays("breathes").Starts(() =>
        {
            Says(1);
            PlayUseSE(Row);
            Effect("fxuse_tenmo_001", Hero.Transform);
        }).After(Breathes, () =>
        {
            BuffSelf();
            Pay();
        }).Ends(BreathTime).KeysEndItAfter(Rests, BreakBy.AnyKey);

        void Wave(int step, Voice voice, string gathers, string goes) => Skill(0, step, onRelease: true).Aims().Starts(() =>
        {
            PlayVoiceSE(voice);
            Effect(gathers, hands);
        }).After(Pushes, () =>
        {
            Play360ShootEft(goes, hands.Position);
            Shoot(hands);
        }).Ends(PushTime).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }
}
