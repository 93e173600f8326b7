namespace Varno.Battle;

/// <summary>Ground that falls when something sets it off, and crushes what is below.</summary>
public sealed class FallingFloor : Component, ILogicUpdate, IManagedUpdateBehavior
{
    private const float Touches = 0.01f, Deepest = 200, ShakeWidth = 0.04f, ShakeTime = 0.07f, DustEvery = 0.09f;
    internal const string Dust = "floor_dust";
    private const int Lands = 46;

    /// <summary>Crushes, and with which skill.</summary>
    [TemplateField] public bool bNeedAttack;
    [TemplateField] public int nSkillID;
    /// <summary>Whoever can't get out from below returns to safe ground.</summary>
    [TemplateField] public bool bRebornEvent;
    /// <summary>Nothing stops it, and nobody stands on it any more.</summary>
    [TemplateField] public bool FallsAway;

    private readonly List<Transform> _self = [];
    private Controller2D? _body;
    private TickPath _path;
    private float _top, _shaken;
    private int _speed, _ticks;
    private bool _falls;

    private bool IsHeard => SceneObject.GetBelow<Renderer>()?.IsVisible == true;

    protected override void OnEnabled()
    {
        if (_falls) Join();
    }

    protected override void OnDisabled()
    {
        GameLogicUpdateManager.Instance.RemoveUpdate(this);
        UpdateManager.Instance.RemoveUpdate(this);
    }

    private void Join()
    {
        GameLogicUpdateManager.Instance.AddUpdate(this);
        UpdateManager.Instance.AddUpdate(this);
    }

    /// <summary>For each frame in which it is about to go: its picture shakes, and dust falls from below it. Whoever is on it stands still.</summary>
    internal void Shake()
    {
        if (SceneObject.GetBelow<TileRenderer>() is not { IsVisible: true } look) return;
        float before = _shaken;
        _shaken += GameTime.Delta;
        if (look.Transform != Transform) look.Transform.LocalPosition = new(_shaken % ShakeTime < ShakeTime / 2 ? ShakeWidth : -ShakeWidth, 0, 0);
        if (before > 0 && MathF.Floor(before / DustEvery) == MathF.Floor(_shaken / DustEvery)) return;
        Bounds box = look.Bounds;
        FxManager.Instance.Play(Dust, new Vector3(LooseRandom.Range(box.Min.X, box.Max.X), box.Min.Y + 0.1f, 0), Quaternion.Identity);
    }

    /// <summary>Once is enough.</summary>
    public void TriggerFall()
    {
        if (_falls || (_body ?? SceneObject.GetBelow<Controller2D>(includeOff: true)) is not { } body) return;
        (_falls, _body) = (true, body);
        _self.Clear();
        body.LogicPosition = new(Transform.LocalPosition);
        _path.Put(Transform.LocalPosition);
        _top = Transform.LocalPosition.Y;
        _self.Add(Transform);
        foreach (Collider2D part in SceneObject.GetAllBelow<Collider2D>(includeOff: true))
        {
            _self.Add(part.Transform);
            if (FallsAway) part.ComponentEnabled = false;
        }
        if (SceneObject.IsOnInHierarchy && ComponentEnabled) Join();
    }

    /// <summary>Passes how far it has fallen. What holds for the host is back in its place.</summary>
    internal void Pass(StateText state)
    {
        Vector3 place = state.Pass(Transform.LocalPosition);
        (int speed, int ticks, bool isOn) = (state.Pass(_speed), state.Pass(_ticks), state.Pass(SceneObject.IsOn));
        bool falls = state.Pass(_falls);
        if (!state.IsTold) return;
        if (falls) TriggerFall();
        else if (_falls)
        {
            _falls = false;
            foreach (Collider2D part in SceneObject.GetAllBelow<Collider2D>(includeOff: true)) part.ComponentEnabled = true;
            OnDisabled();
        }
        else return;
        Shift(place - Transform.LocalPosition);
        (_speed, _ticks, SceneObject.IsOn) = (speed, ticks, isOn);
    }

    public void LogicUpdate()
    {
        Fall();
        _path.Go(_body!.LogicPosition.vec3);
        if (_top - _body.LogicPosition.vec3.Y > Deepest) SceneObject.IsOn = false;
    }

    public void UpdateFunc() => Transform.LocalPosition = _path.Now;

    /// <summary>Moves it at once, wherever it is in its fall.</summary>
    internal void Shift(Vector3 way)
    {
        Transform.LocalPosition += way;
        if (!_falls) return;
        _body!.LogicPosition += new VInt3(way);
        _path.Carry(way);
    }

    private void Fall()
    {
        _speed += 2 * VarnoBattleUtility.FP_Gravity.i * GameLogicUpdateManager.g_fixFrameLenFP.i / 1000;
        float length = -_speed * VInt3.PrecisionFactor * GameLogicUpdateManager.m_fFrameLen;
        Hit2D ground = _body!.Collider2D.ComponentEnabled ? StageResManager.ObjMoveCollisionWithBoxCheck(_body, -Vector2.UnitY, length, _body.collisionMask, _self) : default;
        if (ground.Found)
        {
            _speed = 0;
            if (ground.Distance <= Touches)
            {
                _ticks = 0;
                return;
            }
            length = ground.Distance;
            if (_ticks > 0) Land();
        }
        else _ticks++;
        if (bNeedAttack) Crush(length);
        _body.LogicPosition += new VInt3(new Vector3(0, -length, 0));
    }

    private void Land()
    {
        if (IsHeard) AudioManager.Instance.PlayBattleSE(Lands);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
    }

    private void Crush(float length)
    {
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            (StageObjBase who, Controller2D body) = (hero.Outside, hero.Legs);
            // Whoever jumps up through it, and has his head above it by now, isn't below it.
            if (body.GetNewNowBounds().Max.Y > _body!.GetNewNowBounds().Max.Y || Above(body, length) is not { Found: true } hit) continue;
            Weight.PushAside(hero, body, hit.Collider!);
            Weight.Hit(who, nSkillID);
            // In the air nothing holds him below it: he falls on beside it, or out of it.
            if (who == hero && !body.CheckCanMovePositionX(_body.Collider2D) && bRebornEvent && body.Collisions.below) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_REBORNEVENT, hero, hero.Transform.Position);
        }
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
            if (foes[i].mEnemy is { InGame: true, Hp: > 0 } foe && Above(foe.Controller, length).Found) Weight.Crush(foe);
    }

    private Hit2D Above(Controller2D body, float length) => StageResManager.ObjMoveCollisionWithBoxCheck(body, Vector2.UnitY, length, Layers.Mask("Block", "SemiBlock"), null, _self);
}
