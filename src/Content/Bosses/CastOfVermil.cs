using static Varno.Content.Bosses.CastOfVermil.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A clay copy of Vermil with the long blade and a gun. It knows ten tricks, but not all copies know the same ones: an ordinary one aims a single great shot, the next one glows and has
/// claws, and the one that was fired too hot learns the last of them while it fights. When it is beaten it leaves.
/// </summary>
public sealed class CastOfVermil : SaberCast
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Skill6, Skill7, Skill8, Skill9, Die }

    private const int Shot = 1, Wave = 2, Slash = 3, Needle = 4, Great = 5, Ring = 6, Rapid = 7, Claw = 8, Spin = 9, Stroke = 10, Aimed = 11;
    private const int Shots = 2, Needles = 4, Rapids = 10, DashSpeed = 20_000, ClawSpeed = 2 * HeroMovement.DashSpeed;
    /// <summary>Whoever ducks lets the fast shots go by.</summary>
    private const float OverHeads = 0.45f;
    private const float TooHigh = 5, Thinks = 0.6f, Gives = 1, Turns = 0.6f;

    [Part("Aura")] private readonly Transform _aura = null!;
    [Part("Back")] private readonly Transform _back = null!;
    [Part("Blade")] private readonly Transform _blade = null!;
    [Part("Gun")] private readonly Transform _gun = null!;

    private Deck<MainStatus> _moves = new(), _above = new();
    private int _drawn;
    private bool _flees;

    private bool IsHot => AiState == AI_STATE.mob_003;
    /// <summary>It glows all the time.</summary>
    private bool IsWarm => AiState == AI_STATE.mob_002;
    private bool IsBelow => Quarry.Y - NowPos.Y > TooHigh;

    protected override void OnSpawned()
    {
        (_drawn, _flees) = (0, false);
        _aura.SceneObject.IsOn = IsWarm;
        _moves = IsHot ? new(Skill0, Skill4, Skill5, Skill6, Skill7, Skill8) : IsWarm ? new(Skill0, Skill3, Skill4, Skill5, Skill6, Skill7) : new(Skill0, Skill1, Skill2, Skill3, Skill4, Skill5);
        _above = IsHot ? new(Skill4, Skill5, Skill8) : new(Skill3, Skill4, Skill5);
        base.OnSpawned();
    }

    protected override bool IsAiming => _gun.SceneObject.IsOn;

    protected override void Statuses()
    {
        Wields(_gun, Skill0, Skill1, Skill6);
        Wields(_blade, Skill2, Skill4, Skill8, Skill9);
        Wields(_back, Idle, Debut, Skill0, Skill1, Skill3, Skill5, Skill6, Skill7, Die);
        if (!IsWarm) Wields(_aura, Skill4, Skill5);
        Enters(Debut);
        // It greets with the blade, and puts it back.
        On(Debut, 3, "debut").At(0.18f, () => Draw()).At(0.9f, () => Draw(false)).Then(StartFight);
        Rests(Idle);
        Reaches([Skill0, Skill4, Skill6, Skill7], up: OnLedge);

        Move(Skill0, "skill_01", warns: LoadGun).Repeats(Shots, 0.85f, _ => ShootAlong(Shot, Ahead)).Then(3);
        On(Skill0, 3, "skill_02_loop").Enter(() => { Draw(); Cut(); }).At(0.2f, () => Shoot(Wave, At(Blade), Ahead)).Then(2);
        Move(Skill1, "skill_01").At(0.1f, () => { TakeAim(); Shoot(Aimed, Muzzle, Toward(Muzzle), "cast_great_shot"); });
        On(Skill1, "skill_01_start").Enter(() => { TakeAim(); LoadBarrel(); }).Each(TakeAim).Then(1);
        Runs(Skill2, Slash, DashSpeed, float.MaxValue);
        if (!IsHot) Move(Skill3, "needles", warns: () => Load(NowPos + Heart)).At(0.1f, () => { Sound("cast_great_shot"); FireFan(Needle, NowPos + Heart, Needles, 0, 90); });
        Move(Skill4, "skill_02", warns: LoadBlade).Enter(Cut).At(0.2f, () => Shoot(Great, At(Blade), Ahead, "cast_great_shot"));
        Move(Skill5, "skill_03", warns: () => Load(At(Gun))).At(0.2f, SendRing);
        Move(Skill6, "skill_01", warns: LoadGun).Repeats(Rapids, 0.15f, _ => Shoot(Rapid, Muzzle + new Vector3(0, OverHeads + 0.1f * Dice.Range(-1, 2), 0), Ahead));
        Runs(Skill7, Claw, ClawSpeed, 1);
        if (IsHot || IsWarm) Omits(Skill1);
        else Omits(Skill6, Skill7);
        if (IsHot)
        {
            SpinsAbove(Skill8, Spin, Wave);
            Grabs(Skill9, Stroke, Stroke, Spin);
        }

        Dies(Die);
        // It looks at whoever has beaten it, and turns its back on him.
        FallsBack(On(Die, "hurt_loop").Enter(() => { _aura.SceneObject.IsOn = false; (Motion.IgnoreGravity, IsInvincible) = (false, false); FaceWinner(); })).For(Gives).Then(1);
        On(Die, 1, "idle_loop").Enter(() => UpdateDirection(-Side)).For(Turns).Then(3);
        IsGone(Die, 3);
    }

    protected override Enum NextMove()
    {
        if (IsBelow) return ToQuarry >= TooHigh ? _above.Draw() : (_flees = !_flees) ? Skill2 : Skill5;
        if (IsHot && ++_drawn == 7) _moves = new(Skill0, Skill4, Skill5, Skill6, Skill7, Skill8, Skill9);
        return _moves.Draw();
    }

    /// <summary>The long blade comes from its back, or goes there again.</summary>
    private void Draw(bool on = true) => (_gun.SceneObject.IsOn, _back.SceneObject.IsOn, _blade.SceneObject.IsOn) = (false, !on, on);

    /// <summary>It runs at somebody, or away from who stands high above it. Then nothing hurts it.</summary>
    private void Runs(MainStatus status, int slot, int speed, float past)
    {
        On(status, "run_start").Enter(() => ShowRush(past, flees: status == Skill2 && IsBelow)).Then(1);
        Rushes(status, 1, slot, speed).Trails("clay").Enter(() => { IsInvincible = status == Skill2; Sound("cast_slide"); }).Then(2);
        On(status, 2, "run_end").Enter(() => { IsInvincible = false; Recover(); }).Then(Idle);
    }

    /// <summary>It stops where somebody stands, thinks, and comes after him.</summary>
    private void SendRing()
    {
        if (Shoot(Ring, At(Gun), Toward(At(Gun)), "cast_great_shot") is not PellBullet ring) return;
        ring.SetNextTrackTime(Thinks);
        ring.FlyTo(Quarry + Vector3.UnitY);
    }
}
