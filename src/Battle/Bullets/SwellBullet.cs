namespace Varno.Battle;

/// <summary>Grows on its way, and may burst by itself.</summary>
public class SwellBullet : BasicBullet
{
    /// <summary>How many times its size it reaches, and after how many seconds.</summary>
    [TemplateField] public float EndScale = 2, ScalingTime = 0.5f;
    /// <summary>Seconds after which it bursts; 0 for never.</summary>
    [TemplateField] public float AutoBurstTime;
    /// <summary>Seconds in which it hurts nobody yet.</summary>
    [TemplateField] public float HarmlessTime;

    protected override void OnStart()
    {
        Swell(1);
        base.OnStart();
    }

    public override void Hit(Collider2D col)
    {
        if (Age >= HarmlessTime) base.Hit(col);
    }

    protected override void Move()
    {
        base.Move();
        Swell(float.Lerp(1, EndScale, Math.Min(1, Age / Math.Max(ScalingTime, 0.001f))));
        if (AutoBurstTime > 0 && Age > AutoBurstTime) Stop();
    }
}
