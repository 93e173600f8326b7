namespace Varno.Content.Heroes;

/// <summary>Draws a dragon, and a small one behind it. He signs in fire, and once more from below. What comes second needs ink: half of his gauge.</summary>
public class WetInk : HeroController
{
    private const float Draws = 0.2f, DrawTime = 0.9f, DrawRests = 0.75f, Height = 1, Reach = 1.5f, Twice = 2, Leaps = 0.05f, Rests = 0.2f;

    private SKILL_TABLE? _second;

    protected override void Skills()
    {
        Transform chest = ShootPoint(0, 0, Height);
        Throws(0, Draws, DrawTime, DrawRests, Reach, Height).Starts(Dip).Starts(() => Swirl("fxuse_wetink_001")).After(Draws, () => UseInk(row =>
        {
            Swirl("fxuse_wetink_002");
            ShootRow(Running, row, chest);
        }));
        Skill(1).Aims().KeepsFacing().Plays("winds").Speaks().Starts(Dip).Starts(EnableColliderBullet)
            .Next("flies").Shows("fxuse_wetink_000").Flies(Twice * Motion.WalkSpeed / 1000, Twice * Motion.JumpSpeed / 1000, Leaps)
            .Next("slows").KeepsFalling().Starts(() =>
            {
                Hero.SetSpeed((int)Hero.direction * Motion.WalkSpeed, Motion.JumpSpeed);
                UseInk(row => ShootRow(Running, row, Here - Vector3.UnitY, Ahead));
            }).KeysEndItAfter(Rests, BreakBy.AnyKey);
    }

    /// <summary>Ink round him; the light of the shot comes as well.</summary>
    private void Swirl(string ink) => FxManager.Instance.Play(ink, Hero.Transform, Facing);

    /// <summary>The ink for it must be there when he begins.</summary>
    private void Dip() =>
        _second = Array.Find(Running.FastBulletDatas, row => row.n_MAGAZINE_TYPE == (int)MagazineType.MEASURE && row.n_USE_COST <= Hero.selfBuffManager.nMeasureNow);

    private void UseInk(Action<SKILL_TABLE> shoot)
    {
        if (_second is not { } row) return;
        _second = null;
        Hero.selfBuffManager.AddMeasure(-row.n_USE_COST);
        shoot(row);
    }
}
