namespace Varno.Content.Heroes;

/// <summary>A leaf that takes its time at first. A fully charged shot that catches up with it makes a cross of both.</summary>
public sealed class GoldLeafFirstCharge : BasicBullet
{
    private const float StartSpeed = 1.5f, Acceleration = 0.5f, SlowTime = 3.5f, Near = 1;
    private const int Crosses = 2;
    private static readonly float[] Angles = [1, -1, 2, -2];

    private float _age;

    public override bool KeepsLink => true;

    protected override void OnStart()
    {
        _age = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        _age += GameTime.Delta;
        Speed = _age < SlowTime ? StartSpeed + Acceleration * _age : GetBulletData.n_SPEED;
        base.Move();
    }

    public override void FixedUpdateFunc()
    {
        base.FixedUpdateFunc();
        if (bIsEnd) return;
        if (GetBulletFlagByPerGameSaveData(Crosses)) Cross(Load(Linked));
        else if (Fight.Now.Bullets.Find(Catches) is GoldLeafSecondCharge full)
        {
            if (Shooter!.IsLocalPlayer)
            {
                SendBulletFlagMsg(Crosses);
                full.UseUp();
            }
            BulletBase? middle = full.Middle;
            full.BackToPool();
            Cross(middle);
        }
    }

    private bool Catches(BulletBase other) => other is GoldLeafSecondCharge { bIsEnd: false } && Shooter is { } hero && other.refPBMShooter?.SOB == hero
        && Vector3.Distance(other.Transform.Position, Transform.Position) < Near;

    private void Cross(BulletBase? first)
    {
        if (first is GoldLeafSecondSideCharge middle)
        {
            middle.Active(Transform.Position, Direction, TargetMask);
            foreach (float angle in Angles) middle.Leave(angle);
        }
        BackToPool();
    }
}
