namespace Varno.Battle;

/// <summary>Areas that come up one after the other along the street. Once begun the row goes on, whatever becomes of the hero.</summary>
public sealed class AreaRow(VarnoCharacter hero)
{
    /// <summary>How far before him the first one stands; its row tells the space between two.</summary>
    private const float First = 1.25f;
    private const float GroundWithin = 10;

    private WeaponStruct? _slot;
    private int _come, _began, _every;
    private Vector3 _from, _way;

    public bool GoesOn => _slot?.BulletData is { } row && _come < row.n_NUM_SHOOT;

    /// <summary>One every so many milliseconds, from the ground below him.</summary>
    public void Begin(WeaponStruct slot, Vector3 way, int every)
    {
        (_slot, _come, _began, _every, _from, _way) = (slot, 0, GameLogicUpdateManager.GameFrame, every, hero.Transform.Position, way);
        Hit2D ground = Physics2D.Ray(new(_from.X, _from.Y + 0.1f), -Vector2.UnitY, GroundWithin, Layers.Mask("Block", "SemiBlock"));
        if (ground.Found) _from.Y = ground.Point.Y;
    }

    public void Stop() => _slot = null;

    /// <summary>Once a tick. True when another one has come.</summary>
    public bool Tick()
    {
        if (!GoesOn || (GameLogicUpdateManager.GameFrame - _began) * GameLogicUpdateManager.m_fFrameLenMS <= _come * _every) return false;
        SKILL_TABLE row = _slot!.BulletData!;
        hero.Shots.PushBulletDetail(row, _slot.weaponStatus, _from + _way * (row.f_DISTANCE * _come++ + First), _slot.SkillLV, Vector3.UnitX, nSetDir: 1);
        return true;
    }
}
