namespace Varno.Battle;

/// <summary>Falls to the ground and lies there until a hero touches it. A lift takes it along, and it falls on when nothing is left below it.</summary>
public sealed class DroppedItem : Component, ILogicUpdate, IManagedUpdateBehavior, ICatchesUp
{
    private const float Pull = 9, Half = 0.3f, Deepest = 60;
    /// <summary>So high it is for whoever walks over a gap in which it lies.</summary>
    private const float Height = 1.2f;
    private static readonly Hit2D[] Below = Physics2D.Room<Hit2D>(4);

    private Vector3 _speed, _at;
    private TickPath _path;
    private float _top;
    /// <summary>What it lies on, and where that was in the last tick.</summary>
    private Collider2D? _floor;
    private Vector3 _floorAt;

    public int Skill { get; set; }

    /// <summary>It flies first, in units a second.</summary>
    public void Toss(Vector3 speed)
    {
        (_speed, _at, _top) = (speed, Transform.Position, Transform.Position.Y);
        _path.Put(_at);
    }

    public void Pass(StateText state)
    {
        (_at, _speed, _top) = (state.Pass(_at), state.Pass(_speed), state.Pass(_top));
        _path.Put(_at);
    }

    protected override void OnEnabled()
    {
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddUpdate(this);
    }

    protected override void OnDisabled()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveUpdate(this);
    }

    /// <summary>How far that has taken it along since then; null while nothing bears it. What is far from the picture is switched off, and bears it all the same.</summary>
    private Vector3? Taken => Exists(_floor) && _floor!.ComponentEnabled ? _floor.Transform.Position - _floorAt : null;

    public void UpdateFunc() => Transform.Position = _path.Now + (Taken ?? default);

    public void LogicUpdate()
    {
        if (Taken is { } way)
        {
            _at += way;
            _floorAt += way;
            _path.Carry(way);
        }
        else
        {
            Fall(GameLogicUpdateManager.m_fFrameLen);
            _path.Go(_at);
        }
        if (_top - _at.Y > Deepest) Remove(SceneObject);
        // In company the host sees who was first.
        else if (StageUpdate.bIsHost && FindTaker() is { } hero)
        {
            StageSyncEventClass.TellTaken(hero, this);
            Use(hero, Skill, _at);
            Remove(SceneObject);
        }
    }

    private VarnoCharacter? FindTaker()
    {
        var box = new Bounds(_at + new Vector3(0, Height / 2 - Half, 0), new(Half * 2, Height, 0));
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero.Outside.Hp > 0 && StageResManager.CheckBoundsIntersectNoZEffect(box, hero.Legs.Collider2D.Bounds)) return hero;
        return null;
    }

    private static void Use(VarnoCharacter hero, int skill, Vector3 at)
    {
        AudioManager.Instance.Play(AudioManager.BATTLE_SE, "bt_getitem01");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = hero.Outside.Transform, nSkillID = skill, bAtkNoCast = true, bBuff = true, tPos = at });
    }

    /// <summary>Somebody has taken an item with the host. Here it lies about there, too.</summary>
    internal static void HearTaken(string player, int skill, Vector3 at)
    {
        if (Scenes.FindAll<DroppedItem>().Where(item => item.Skill == skill).MinBy(item => Vector3.Distance(item._at, at)) is { } taken) Remove(taken.SceneObject);
        if (StageUpdate.GetPlayerByID(player) is { } hero) Use(hero, skill, at);
    }

    private void Fall(float time)
    {
        Vector3 way = _speed * time;
        _speed.Y -= Pull * time;
        if (way.Y < 0 && Ground(Half - way.Y) is { Found: true } ground)
        {
            (way, _speed, _floor) = (new(0, Half - ground.Distance, 0), default, ground.Collider!);
            _floorAt = _floor.Transform.Position;
        }
        _at += way;
    }

    /// <summary>What it has come out of doesn't hold it, nor does a foe's back.</summary>
    private Hit2D Ground(float reach)
    {
        foreach (ref readonly Hit2D met in Below.AsSpan(0, Physics2D.RayAll(new(_at.X, _at.Y), -Vector2.UnitY, reach, Layers.Mask("Block", "SemiBlock"), Below)))
            if (met.Distance > 0 && met.Collider!.SceneObject.Get<StageObjParam>()?.tLinkSOB is null) return met;
        return default;
    }
}
