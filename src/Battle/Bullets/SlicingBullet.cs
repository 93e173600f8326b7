namespace Varno.Battle;

/// <summary>Stays on its target to the end, and strikes everybody there again and again. Its tracking row tells when it begins, how often a second, and how long.</summary>
public class SlicingBullet : LockingBullet
{
    /// <summary>With the walls around it.</summary>
    private const int Most = 32;

    private static readonly Collider2D[] Found = Physics2D.Room<Collider2D>(Most);

    private int _left;
    private float _wait;

    protected override bool StaysOn => true;
    private float Cycle => Math.Max(1, GetTrackingData?.n_ENDTIME_2 ?? 0) / 1000f;

    protected override void OnStart()
    {
        _left = GetTrackingData is { n_ENDTIME_2: > 0 } row ? (row.n_ENDTIME_3 - row.n_ENDTIME_1) / row.n_ENDTIME_2 + 1 : 0;
        _wait = Cycle;
        base.OnStart();
    }

    protected override void Burst()
    {
        if (_left <= 0) BackToPool();
        else if ((_wait -= GameTime.Delta) <= 0)
        {
            (_left, _wait) = (_left - 1, _wait + Cycle);
            Strike();
        }
    }

    private void Strike()
    {
        Vector3 at = Transform.Position;
        FxManager.Instance.Play(GetBulletData.s_HIT_FX, at, Quaternion.Identity);
        Collider2D[] hit = Found.AsSpan(0, Physics2D.OverlapCircle(new(at.X, at.Y), GetBulletData.f_RANGE, UseMask, Found)).ToArray();
        foreach (Collider2D col in hit)
            if (!col.IsTrigger && CanHurt(col)) CalcDmg(GetBulletData, col.Transform);
    }
}
