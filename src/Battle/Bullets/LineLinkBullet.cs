namespace Varno.Battle;

/// <summary>A line that ties its shooter to one target. It hits once, and lasts until its time is up, one of them falls, or a passive skill of the shooter cuts it.</summary>
public class LineLinkBullet : BasicBullet
{
    /// <summary>A mark that a shooter bears while he is tied to somebody; so the others' games know it.</summary>
    public const int nFlagBuffLineLink = -10;
    /// <summary>It is seen for so long at least, and others wait so long for the mark.</summary>
    private const float Least = 0.5f, Late = 0.2f;

    private StageObjBase? _target;
    /// <summary>The hand that holds its other end.</summary>
    private Transform? _hand;
    private Vector3 _end;
    private LinkLine _line = null!;
    private bool _isCut;

    /// <summary>Its row tells in the column of such calls how long the line lasts.</summary>
    public LineLinkBullet() => bCanUseInEventBullet = false;

    private StageObjBase? Bearer => refPBMShooter?.SOB is { } who && Exists(who) ? who : null;
    private bool IsMine => Bearer?.CheckIsLocalPlayer() == true;
    protected override Vector3 GetCreateBulletPosition => _target is { } target && Exists(target) ? target.AimPosition : _end;

    protected override void OnCreated()
    {
        base.OnCreated();
        _line = SceneObject.GetOrAdd<LinkLine>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        (_isCut, _end, _target, _hand) = (false, Transform.Position, Target as StageObjBase, Bearer?.Transform.FindDeep("Bip L Hand"));
        if (_target is null) return;
        _end = _target.AimPosition;
        FxManager.Instance.Play(GetBulletData.s_HIT_FX, _end, Quaternion.Identity);
        if (IsMine) Bearer!.selfBuffManager.AddBuff(nFlagBuffLineLink, 0, 0, 0, sAdderID: Bearer.sNetSerialID);
        if (_target.SceneObject.GetBelow<StageObjParam>() is { } body) CalcDmg(GetBulletData, body.Transform);
    }

    public override void FixedUpdateFunc()
    {
        if (!StageHelper.Instance.bEnemyActive) return;
        Age += GameTime.Delta;
        _isCut = _isCut || IsCut();
        if (!_isCut) _end = _target!.AimPosition;
        if (_isCut && Age >= Least) BackToPool();
    }

    protected override void OnLateFrame()
    {
        if (bIsEnd || Bearer is not { } bearer) return;
        if (!_isCut && _target is { } target && Exists(target)) _end = target.AimPosition;
        Transform.Position = _end;
        _line.Draw([_hand is { } hand && Exists(hand) ? hand.Position : bearer.AimPosition, _end]);
    }

    private bool IsCut()
    {
        if (_target is not { Hp: > 0, VanishStatus: false } target || !Exists(target) || Bearer is not { Hp: > 0 } bearer || Age >= GetBulletData.f_EFFECT_Z) return true;
        if (!IsMine && StageUpdate.gbIsNetGame) return Age >= Late && !bearer.selfBuffManager.CheckHasEffectByCONDITIONID(nFlagBuffLineLink, 0);
        Vector3 way = target.AimPosition - bearer.AimPosition;
        return refPSShooter?.LineSkillTrigger(new Vector2(way.X, way.Y).Length(), nWeaponCheck, refPBMShooter, target.selfBuffManager, CreateBulletDetail) == true;
    }

    public override void Hit(Collider2D col) { }

    /// <summary>It is there at once, while it still stands where it was shot.</summary>
    internal override Vector3 MeetsAt(Collider2D part) => Vector3.Clamp(Transform.Position, part.Bounds.Min, part.Bounds.Max);

    public override void BackToPool()
    {
        if (!bIsEnd)
        {
            if (IsMine) Bearer!.selfBuffManager.RemoveBuffByCONDITIONID(nFlagBuffLineLink);
            FxManager.Instance.Play(GetBulletData.s_VANISH_FX, _end, Quaternion.Identity);
            _line.Hide();
            _target = null;
        }
        base.BackToPool();
    }
}
