namespace Varno.Battle;

/// <summary>Stays where it was made, and hurts nobody, for a moment. Then it flies like any other.</summary>
public class WaitingBullet : BasicBullet
{
    /// <summary>Seconds until it flies.</summary>
    [TemplateField] public float Delay = 0.6f;

    private bool IsWaiting => Age < Delay;

    public override void Hit(Collider2D col)
    {
        if (!IsWaiting) base.Hit(col);
    }

    protected override void Move()
    {
        if (IsWaiting) Rest();
        else base.Move();
    }
}
