namespace Varno.Battle;

/// <summary>Lightning: it strikes the first in its way at once, and jumps to others near him. It is seen for as long as its row says.</summary>
public class ContinuousBullet : BulletBase
{
    private const int Most = 16;

    private static readonly Collider2D[] Near = Physics2D.Room<Collider2D>(Most);

    private readonly List<Transform> _met = [];
    private readonly List<Vector3> _way = [];
    private LinkLine _line = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _line = SceneObject.GetOrAdd<LinkLine>();
        (_line.Stray, _line.Width) = (0.22f, 0.34f);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _met.Clear();
        _way.Clear();
        _way.Add(Transform.Position);
        ShowUse();
        SKILL_TABLE row = GetBulletData;
        Hit2D first = Physics2D.Ray(new(MasterPosition.X, MasterPosition.Y), new(Direction.X, Direction.Y), row.f_DISTANCE, UseMask);
        if (first.Found)
        {
            if (!CanHurt(first.Collider!)) Sounds.Blocked();
            Meet(first.Collider!, new(first.Point, 0));
            Jump(row.n_THROUGH / 100);
        }
        else _way.Add(MasterPosition + Direction * row.f_DISTANCE);
        if (_met.Count == 0) FxManager.Instance.Play(row.s_HIT_FX, _way[1], Quaternion.Identity);
        nThrough = row.n_THROUGH / 100;
        for (int i = 0; i < _met.Count; i++, nThrough--)
        {
            if (Exists(_met[i])) CalcDmg(row, _met[i]);
            if (!HasGlanced()) FxManager.Instance.Play(row.s_HIT_FX, _way[i + 1], Quaternion.Identity);
        }
    }

    private void Meet(Collider2D col, Vector3 at)
    {
        _met.Add(col.Transform);
        _way.Add(col.SceneObject.Get<StageObjParam>()?.tLinkSOB is { AimTransform: not null } who ? who.AimPosition : at);
    }

    private void Jump(int most)
    {
        if (most < 2 || GetBulletData.f_RANGE <= 0) return;
        Vector3 from = _way[1];
        // Whoever is near comes before what breaks.
        foreach (int mask in (ReadOnlySpan<int>)[TargetMask, BlockMask])
        {
            int found = Physics2D.OverlapCircle(new(from.X, from.Y), GetBulletData.f_RANGE, mask, Near);
            for (int i = 0; i < found && _met.Count < most; i++)
                if (!Near[i].IsTrigger && !_met.Contains(Near[i].Transform) && CanHurt(Near[i])) Meet(Near[i], Near[i].Bounds.Center);
        }
    }

    public override IEnumerator<Wait?>? OnStartMove()
    {
        // A talk or a scene ends it.
        for (float left = GetBulletData.n_FIRE_SPEED / 1000f; _way.Count > 1 && left > 0 && StageHelper.Instance.bEnemyActive; left -= StageUpdate.Passed)
        {
            Follow();
            _line.Draw(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_way));
            yield return CoroutineDefine._waitForEndOfFrame;
        }
        yield return CoroutineDefine._waitForEndOfFrame;
        BackToPool();
    }

    /// <summary>It goes along with its muzzle, and with everybody whom it has struck.</summary>
    private void Follow()
    {
        if (MasterTransform is { } muzzle && Exists(muzzle)) _way[0] = muzzle.Position;
        if (_met.Count == 0) _way[1] = _way[0] + Direction * GetBulletData.f_DISTANCE;
        for (int i = 0; i < _met.Count; i++)
            if (Exists(_met[i]) && _met[i].SceneObject.Get<StageObjParam>()?.tLinkSOB is { Hp: > 0, AimTransform: not null } who) _way[i + 1] = who.AimPosition;
    }

    public override void Hit(Collider2D col) { }

    public override void BackToPool()
    {
        if (!bIsEnd) _line.Hide();
        base.BackToPool();
    }
}
