namespace Varno.Battle;

/// <summary>The head of a chain that swims behind it: as many as the row that hangs on its own tells, and a tail. Each hits and ends by itself, and the chain closes up.</summary>
public class OceanSpiritBullet : BasicBullet
{
    private const float First = 1, Between = 0.75f, BeforeTail = 0.85f;

    private OceanSpiritBullet? _front, _back;
    private float _gap;

    /// <summary>Seconds before anybody moves.</summary>
    [TemplateField] public float DelayTime = 0.2f;

    public override bool KeepsLink => true;
    /// <summary>However it winds, it gets as far as any other shot.</summary>
    protected override bool IsOver => Vector3.Distance(Transform.Position, MasterPosition) > MayFly;

    protected override void OnStart()
    {
        base.OnStart();
        if (_front is not null || Linked is not { } body) return;
        OceanSpiritBullet? last = this;
        for (int i = 0; i < body.n_MAGAZINE && last is not null; i++) last = last.Add(body, i == 0 ? First : Between, this);
        if (last is not null && last != this) last.Add(last.Linked, BeforeTail, this);
    }

    private OceanSpiritBullet? Add(SKILL_TABLE? row, float gap, OceanSpiritBullet head)
    {
        // What costs points its shooter lets out himself.
        if (row is not { n_TYPE: 1, n_MAGAZINE_TYPE: 0 } || head.Load(row) is not OceanSpiritBullet next) return null;
        (_back, next._front, next._gap, next.isSubBullet, next.isMuteSE) = (next, this, gap, true, true);
        next.Active(head.Transform.Position, head.Direction, head.TargetMask);
        return next;
    }

    protected override void Follow()
    {
        if (_front is null) base.Follow();
    }

    protected override void Move()
    {
        if (Age < DelayTime) return;
        if (_front is { } front)
        {
            Vector3 way = (front.Transform.Position - Transform.Position) with { Z = 0 };
            float length = way.Length();
            if (length <= _gap || GameTime.Delta <= 0)
            {
                Rest();
                return;
            }
            Turn(way / length);
            Speed = (length - _gap) / GameTime.Delta;
        }
        else Speed = GetBulletData.n_SPEED;
        base.Move();
    }

    public override void BackToPool()
    {
        if (!bIsEnd)
        {
            if (_back is not null) _back._front = _front;
            if (_front is not null) _front._back = _back;
            (_front, _back) = (null, null);
        }
        base.BackToPool();
    }
}
