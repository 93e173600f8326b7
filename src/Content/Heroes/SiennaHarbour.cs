namespace Varno.Content.Heroes;

/// <summary>Glides on a leaf, and slices a melon. The second helping is always larger.</summary>
public class SiennaHarbour : HeroController
{
    private const float Speed = 13, Bends = 0.1f, Glides = 0.35f, Slices = 0.05f, Sliced = 0.3f, Sticks = 0.2f, Rests = 0.3f;
    private const string Mark = "marks_siennaharbour";
    private static readonly (string Leaf, string Slice)[] Helpings = [("surf_siennaharbour_000", "fxuse_siennaharbour_000"), ("surf_siennaharbour_001", "fxuse_siennaharbour_001")];

    /// <summary>Who has a slice of it, and who that was then: a body may have gone back to its pool, and come again as somebody else.</summary>
    private readonly List<(Collider2D Body, string Id)> _guests = [];
    private SKILL_TABLE? _second;
    private CollideBullet? _again;

    protected override void Skills()
    {
        FxManager.Instance.PreloadFx(Mark);
        Brings("Melon", Occasion.Arrives, from: 0.3f, to: 0.7f);
        Brings("Melon", Occasion.Wins | Occasion.Leaves);
        OnHitPauseStateChangedEvent += sticks =>
        {
            if (sticks) PlaySkillSE("sie_melon01");
            else StrikeAgain();
        };
        for (int step = 0; step < Helpings.Length; step++)
        {
            Cost cost = step == 0 ? Cost.ByHand : Cost.AtShot;
            (string leaf, string slice) = Helpings[step];
            SkillPhase surfs = Skill(0, step);
            // The first has gone past whoever was in the way.
            if (step > 0) surfs.Aims();
            surfs.KeepsFacing().Pays(cost).Plays("crouched").Speaks().Ends(Bends)
                .Next("flies").Trails(leaf).Hits().Starts(OpenNextStep).Flies(Speed, 0, Glides)
                .Next("slows").Trails(leaf).HitsOn().KeysEndItAfter(0, BreakBy.AnyKey);
            Skill(1, step).Aims().KeepsFacing().Pays(cost).Plays("swipes").Holds("Melon").PausesOnHit(Sticks).OnHit(Serve).Speaks().After(Slices, () =>
            {
                Effect(slice, Here + Ahead);
                _guests.Clear();
                _second = Running.LinkOf(Row);
                EnableColliderBullet();
                OpenNextStep();
            }).After(Sliced, DisableColliderBullet).KeysEndItAfter(Rests, BreakBy.AnyKey).Finally(DisableColliderBullet);
        }
    }

    private void Serve(StageObjBase who, Collider2D body)
    {
        _guests.Add((body, who.sNetSerialID));
        FxManager.Instance.Play(Mark, body.Bounds.Center, Quaternion.Identity);
    }

    /// <summary>What hangs on the row strikes everybody whom she has served, wherever they are.</summary>
    private void StrikeAgain()
    {
        Collider2D[] left = [.. _guests.Where(static guest => Who(guest.Body)?.sNetSerialID == guest.Id).Select(static guest => guest.Body)];
        _guests.Clear();
        if (left.Length == 0 || _second is not { } row) return;
        _again ??= new SceneObject("Again").Add<CollideBullet>();
        Load(_again, row, Running);
        _again.Strike(left, Middle);
    }
}
