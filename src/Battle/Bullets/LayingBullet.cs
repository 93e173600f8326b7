namespace Varno.Battle;

/// <summary>Leaves on its way what hangs on its row, again and again: a shot at whoever is near, an area, or a companion of its hero. Only its hero's own game does so; the others hear of it.</summary>
public class LayingBullet : BasicBullet
{
    private SKILL_TABLE? _leaves;
    private int _left;
    private float _next;

    public override bool KeepsLink => true;

    protected override void OnStart()
    {
        _leaves = !isSubBullet && Shooter is { IsLocalPlayer: true } ? Linked : null;
        (_left, _next) = (_leaves?.n_MAGAZINE ?? 0, _leaves?.n_FIRE_SPEED / 1000f ?? 0);
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if (_leaves is not { } row || _left == 0 || (_next -= GameTime.Delta) > 0) return;
        _left--;
        _next += row.n_FIRE_SPEED / 1000f;
        if ((SkillEffect)row.n_EFFECT != SkillEffect.CALL_PET) CreateBulletDetail(row);
        else Shooter?.Control?.CallPet((int)row.f_EFFECT_X, false, -1, Transform.Position);
    }

    /// <summary>At the hero's target, if that is near enough.</summary>
    protected override Vector3 GetCreateBulletShotDir =>
        Shooter?.PlayerAutoAimSystem?.AutoAimTarget is { } target && _leaves is { } row && (target.AimPosition - Transform.Position) with { Z = 0 } is var way && way.Length() is > 0 and var far && far < row.f_DISTANCE
            ? way / far : Direction;
}
