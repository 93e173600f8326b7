namespace Varno.Content.Heroes;

/// <summary>Draws a dragon, and a small one behind it. He signs in fire, and once more from below. What comes second needs ink: half of his gauge.</summary>
public class WetInk : HeroController
{
    private const float Along = 3, Lift = 11, Rises = 0.4f, Draws = 0.5f, DrawsOn = 0.66f, Height = 1.5f, Reach = 0.8f;

    private SKILL_TABLE? _second;

    protected override void Skills()
    {
        Transform pen = ShootPoint(0, Reach, Height);
        Throws(0, Draws, 0.9f, 0.7f, Reach, Height).Starts(Dip).Acts(DrawsOn, () => Spend(row => ShootRow(Running, row, pen)));
        Skill(1).OnGround().Aims().KeepsFacing().Plays("winds").Starts(() => Says(1)).Starts(Dip)
            .Next("flies").Hits().Starts(() => Effect("fxuse_wetink_000", Hero.Transform)).Flies(Along, Lift, Rises)
            .Next("slows").Starts(() => Spend(row => ShootRow(Running, row, Here - Vector3.UnitY, Ahead))).Breaks(0, BreakBy.AnyKey);
    }

    /// <summary>The ink for it must be there when he begins.</summary>
    private void Dip() =>
        _second = Array.Find(Running.FastBulletDatas, row => row.n_MAGAZINE_TYPE == (int)MagazineType.MEASURE && row.n_USE_COST <= Hero.selfBuffManager.nMeasureNow);

    private void Spend(Action<SKILL_TABLE> shoot)
    {
        if (_second is not { } row) return;
        _second = null;
        Hero.selfBuffManager.AddMeasure(-row.n_USE_COST, false);
        shoot(row);
    }
}
