namespace Varno.Content.Heroes;

/// <summary>Glides on a leaf, and slices a melon. The second helping is always larger.</summary>
public class SiennaHarbour : HeroController
{
    private const float Speed = 13, Glides = 0.35f, Slices = 0.05f, Sliced = 0.3f, Sticks = 0.2f, Rests = 0.3f;
    private static readonly (string Leaf, string Slice)[] Helpings = [("surf_siennaharbour_000", "fxuse_siennaharbour_000"), ("surf_siennaharbour_001", "fxuse_siennaharbour_001")];

    protected override void Skills()
    {
        Brings("Melon", Occasion.Arrives, from: 0.3f, to: 0.7f);
        Brings("Melon", Occasion.Wins | Occasion.Leaves);
        OnHitPauseStateChangedEvent += sticks =>
        {
            if (sticks) PlaySkillSE("sie_melon01");
        };
        for (int step = 0; step < Helpings.Length; step++)
        {
            Cost cost = step == 0 ? Cost.ByHand : Cost.AtShot;
            (string leaf, string slice) = Helpings[step];
            Skill(0, step).Aims().KeepsFacing().Pays(cost).Plays("crouched").Starts(() => Says(0))
                .Next("flies").Trails(leaf).Hits().Starts(GoOn).Flies(Speed, 0, Glides)
                .Next("slows").Breaks(0, BreakBy.AnyKey);
            Skill(1, step).Aims().KeepsFacing().Pays(cost).Plays("slices").Holds("Melon").PausesOnHit(Sticks).StrikesAgain("marks_siennaharbour").Starts(() => Says(1)).Acts(Slices, () =>
            {
                Effect(slice, Here + Ahead);
                EnableColliderBullet();
                GoOn();
            }).Acts(Sliced, DisableColliderBullet).Breaks(Rests, BreakBy.AnyKey).Leaves(DisableColliderBullet);
        }
    }
}
