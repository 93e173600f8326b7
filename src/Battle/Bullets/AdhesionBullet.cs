namespace Varno.Battle;

/// <summary>Sticks to the first wall that it meets. Whoever touches it there is hit when its time is over, and everybody around it if it bursts.</summary>
public class AdhesionBullet : BasicBullet
{
    private int _until;

    /// <summary>Seconds that it sticks.</summary>
    [TemplateField] public float AdhesionWallTime = 4;
    /// <summary>Heard when it sticks.</summary>
    [TemplateField] public string StopSheet = "", StopCue = "";

    public bool HasAdhesionWall => _until > 0;

    protected override void OnStart()
    {
        _until = 0;
        base.OnStart();
    }

    protected override void Move()
    {
        if (!HasAdhesionWall) base.Move();
        else if (GameLogicUpdateManager.GameFrame < _until) Rest();
        else Stop();
    }

    protected override void Follow()
    {
        if (!HasAdhesionWall) base.Follow();
    }

    public override void Hit(Collider2D col)
    {
        if (IsWall(col) && !IsBursting)
        {
            if (HasAdhesionWall) return;
            _until = GameLogicUpdateManager.GameFrame + (int)(AdhesionWallTime * GameLogicUpdateManager.TicksASecond);
            if (StopCue.Length > 0) SoundSource.PlaySE(StopSheet, StopCue);
        }
        else if (HasAdhesionWall && !IsBursting && nThrough == 0) Remember(col);
        else base.Hit(col);
    }
}
