namespace Varno.Battle;

/// <summary>A shot that counts its way in ticks, so that it is over in the same one for every player. Between them it is drawn on its way.</summary>
public class LogicBasicBullet : BasicBullet, ILogicUpdate
{
    private int _ticks, _passed;
    private float _shown;

    protected override bool IsOver => _passed > _ticks;

    protected override void OnStart()
    {
        SKILL_TABLE row = GetBulletData;
        (_ticks, _passed, _shown) = (row.n_SPEED > 0 ? (int)(row.f_DISTANCE / row.n_SPEED / GameLogicUpdateManager.m_fFrameLen) : 0, 0, 0);
        base.OnStart();
        GameLogicUpdateManager.Instance.AddUpdate(this);
    }

    public void LogicUpdate()
    {
        if (StageHelper.Instance.bEnemyActive) _passed++;
    }

    protected override void Move()
    {
        if (GameTime.Delta <= 0) return;
        float part = _ticks > 0 ? Math.Clamp((_passed - 1 + GameLogicUpdateManager.Instance.Phase) / _ticks, 0, 1) : 0, now = part * GetBulletData.f_DISTANCE;
        Speed = Math.Max(0, now - _shown) / GameTime.Delta;
        _shown = now;
        base.Move();
    }

    public override void BackToPool()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        base.BackToPool();
    }
}
