namespace Varno.Battle;

/// <summary>Swings toward the player and away from him. When it comes by it hits whoever stands below it, and throws him up.</summary>
internal sealed class Hammer(MapObjEvent map) : MapThing(map)
{
    /// <summary>So near to its lowest place it hits.</summary>
    private const float Low = 5;

    private readonly List<(VarnoCharacter Hero, float Wait, float Left)> _thrown = [];
    private float _angle, _speed;

    private MutliMove Push => Map.Lists.listMutliMove.FirstOrDefault() ?? new();

    public override bool AnswersAlways => true;

    public override void Begin(Transform? cause)
    {
        if (!Map.IsRunning) (Map.IsRunning, _speed) = (true, Data.fMoveTime);
        if (MathF.Abs(_angle) >= Low || cause?.SceneObject.Get<StageObjBase>() is not { } who || who.IsUnBreakX() || StageSkills.IsResting(Data.nType, cause)) return;
        Weight.Hit(who, Data.nType);
        if (Push.tMovePos.Y != 0 && who is VarnoCharacter hero && !_thrown.Exists(t => t.Hero == hero)) _thrown.Add((hero, Map.Lists.listMutliMove.ElementAtOrDefault(1)?.tMovePos.X ?? 0, Push.tMovePos.Z));
    }

    public override void Run()
    {
        float most = Push.tMovePos.X;
        _angle += _speed * Step;
        if (_speed > 0 ? _angle > most : _angle < -most) _speed = -_speed;
        for (int i = 0; i < Map.Transform.ChildCount; i++) Map.Transform.Child(i).LocalEuler = new(_angle, 0, 0);
        if (_thrown.Count > 0 && IsNewTick()) Throw();
    }

    public override void Pass(StateText state) => (_angle, _speed) = (state.Pass(_angle), state.Pass(_speed));

    /// <summary>Upward, until they stand again.</summary>
    private void Throw()
    {
        for (int i = _thrown.Count - 1; i >= 0; i--)
        {
            (VarnoCharacter hero, float wait, float left) = _thrown[i];
            float tick = GameLogicUpdateManager.m_fFrameLen;
            if (wait > 0) _thrown[i] = (hero, wait - tick, left);
            else if (!EngineObject.Exists(hero) || hero.IsDead() || left <= 0) _thrown.RemoveAt(i);
            else
            {
                hero.AddForce(new(new Vector3(0, Push.tMovePos.Y, 0)));
                _thrown[i] = (hero, 0, hero.IsInGround() && left < Push.tMovePos.Z ? 0 : left - tick);
            }
        }
    }
}
