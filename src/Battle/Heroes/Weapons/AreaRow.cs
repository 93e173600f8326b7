namespace Varno.Battle;

/// <summary>Areas that come up one after the other along the street. Once begun the row goes on, whatever becomes of the hero.</summary>
public sealed class AreaRow(VarnoCharacter hero)
{
    /// <summary>How far before him the first one stands; its row tells the space between two.</summary>
    private const float First = 1.25f;
    private const float GroundWithin = 10;
    /// <summary>How much higher or lower another one may stand where his street breaks off. Over a deeper pit it comes up to his height, out of the depth.</summary>
    private const float StepUp = 1, StepDown = 3;
    private const string FromDepth = "fxuse_depth_000";

    private WeaponStruct? _slot;
    private int _come, _began, _every;
    private Vector3 _from, _way;

    public bool GoesOn => _slot?.BulletData is { } row && _come < row.n_NUM_SHOOT;

    /// <summary>One every so many milliseconds, from the ground below him.</summary>
    public void Begin(WeaponStruct slot, Vector3 way, int every)
    {
        (_slot, _come, _began, _every, _from, _way) = (slot, 0, GameLogicUpdateManager.GameFrame, every, hero.Transform.Position, way);
        Stand(ref _from, 0.1f, GroundWithin);
    }

    private static bool Stand(ref Vector3 at, float up, float down)
    {
        Hit2D ground = Street.Below(at, up + down, up);
        if (ground is { Found: true, Distance: > 0 }) at.Y = ground.Point.Y;
        return ground.Found;
    }

    public void Stop() => _slot = null;

    /// <summary>Once a tick. True when another one has come.</summary>
    public bool Tick()
    {
        if (!GoesOn || (GameLogicUpdateManager.GameFrame - _began) * GameLogicUpdateManager.m_fFrameLenMS <= _come * _every) return false;
        SKILL_TABLE row = _slot!.BulletData!;
        Vector3 at = _from + _way * (row.f_DISTANCE * _come++ + First);
        _from.Y = at.Y = Street.Along(at, row.f_DISTANCE);
        if (!Stand(ref at, StepUp, StepDown)) FxManager.Instance.Play(FromDepth, at, Quaternion.Identity);
        hero.Shots.PushBulletDetail(row, _slot.weaponStatus, at, _slot.SkillLV, Vector3.UnitX, nSetDir: 1);
        return true;
    }
}
