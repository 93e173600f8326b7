namespace Varno.Battle;

/// <summary>Falls to the ground and lies there until a hero touches it.</summary>
public sealed class DroppedItem : Component, ICatchesUp
{
    private const float Pull = 9, Half = 0.3f, Deepest = 60;

    private Vector3 _speed;
    private float _top;
    private bool _lies;

    public int Skill { get; set; }

    /// <summary>It flies first, in units a second.</summary>
    public void Toss(Vector3 speed) => (_speed, _top) = (speed, Transform.Position.Y);

    public void Pass(StateText state)
    {
        state.Pass(Transform);
        (_speed, _top, _lies) = (state.Pass(_speed), state.Pass(_top), state.Pass(_lies));
    }

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        if (!_lies) Fall(GameTime.Delta);
        if (_top - Transform.Position.Y > Deepest) Remove(SceneObject);
        // In company the host sees who was first.
        else if (StageUpdate.bIsHost && FindTaker() is { } hero)
        {
            StageSyncEventClass.TellTaken(hero, this);
            Use(hero, Skill, Transform.Position);
            Remove(SceneObject);
        }
    }

    private VarnoCharacter? FindTaker()
    {
        var box = new Bounds(Transform.Position, new(Half * 2, Half * 2, 0));
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            (StageObjBase who, Controller2D body) = Weight.Of(hero);
            if (who.Hp > 0 && StageResManager.CheckBoundsIntersectNoZEffect(box, body.Collider2D.Bounds)) return hero;
        }
        return null;
    }

    private static void Use(VarnoCharacter hero, int skill, Vector3 at)
    {
        AudioManager.Instance.Play(AudioManager.BATTLE_SE, "bt_getitem01");
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = Weight.Of(hero).Who.Transform, nSkillID = skill, bAtkNoCast = true, bBuff = true, tPos = at });
    }

    /// <summary>Somebody has taken an item with the host. Here it lies about there, too.</summary>
    internal static void HearTaken(string player, int skill, Vector3 at)
    {
        if (Scenes.FindAll<DroppedItem>().Where(item => item.Skill == skill).MinBy(item => Vector3.Distance(item.Transform.Position, at)) is { } taken) Remove(taken.SceneObject);
        if (StageUpdate.GetPlayerByID(player) is { } hero) Use(hero, skill, at);
    }

    private void Fall(float time)
    {
        Vector3 at = Transform.Position, way = _speed * time;
        if (_speed.Y < 0 && Physics2D.Ray(new(at.X, at.Y), -Vector2.UnitY, Half - way.Y, Layers.Mask("Block", "SemiBlock")) is { Found: true } ground)
        {
            (_lies, way) = (true, new(0, Half - ground.Distance, 0));
        }
        Transform.Position = at + way;
        _speed.Y -= Pull * time;
    }
}
