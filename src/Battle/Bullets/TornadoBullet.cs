namespace Varno.Battle;

/// <summary>An area that stands still for a part of its time, and then goes ahead as far as its row says.</summary>
public class TornadoBullet : CollideBullet
{
    private float _gone;

    /// <summary>The part of its time in which it stands.</summary>
    [TemplateField] public float MoveTrigger = 0.5f;

    protected override void Place(Vector3 at, Vector3 direction)
    {
        base.Place(at, direction);
        _gone = 0;
    }

    protected override void Act()
    {
        if (Lasts < 0 || Age < MoveTrigger * Lasts || _gone >= GetBulletData.f_DISTANCE || VarnoGameManager.Instance.IsGamePause) return;
        float step = GetBulletData.n_SPEED * GameTime.Delta;
        _gone += step;
        Transform.Position += new Vector3(MathF.CopySign(step, Direction.X), 0, 0);
    }
}
