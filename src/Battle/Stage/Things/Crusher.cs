namespace Varno.Battle;

/// <summary>A block that strikes out until it meets a wall, waits there, and goes home.</summary>
internal sealed class Crusher : TouchThing
{
    private enum Phase { Home, Strikes, Waits, Returns }

    /// <summary>In company it sets out with the host's, and alone only when nothing is heard of that for so many seconds.</summary>
    private const float Patience = 10;
    private const float Skin = 0.02f, Reach = 0.03f;
    private static readonly Vector2[] Ways = [-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    private readonly Vector2 _way;
    private readonly int _skill;
    private readonly float _rest, _gain, _homeSpeed, _wait;
    private readonly string[] _sounds = new string[8];
    private readonly bool _sparesFoes;
    /// <summary>What lies there of whoever was flattened; 0 for nothing.</summary>
    private readonly int _leaves;
    private readonly Riders _riders;
    private readonly List<Transform> _met = [];
    private Phase _phase;
    private Vector3 _home;
    private float _speed, _waited;
    private bool _stopsAtHome;

    public Crusher(MapCollisionEvent map, SettingsText settings) : base(map)
    {
        (_way, _skill) = (Ways[Math.Clamp(settings.Whole(), 0, 3)], settings.Whole());
        (_rest, _gain, _homeSpeed, _wait, _) = (settings.Number(), settings.Number(), settings.Number(), settings.Number(), settings.Number());
        for (int i = 0; i < _sounds.Length; i++) _sounds[i] = settings.NameIfAny();
        _sparesFoes = (settings.WholeIfAny() & 1) != 0;
        _leaves = settings.WholeIfAny();
        StageItems.Load(_leaves);
        _riders = new(map.SceneObject);
    }

    public override void Ready()
    {
        base.Ready();
        _home = Map.Transform.LocalPosition;
    }

    /// <summary>Comes down on a hero who stands there.</summary>
    public bool IsAbove(Vector3 place) => _way.Y < 0 && Solids.Exists(box => box.Bounds is var solid && Covers(solid, place) && solid.Max.Y > place.Y);

    /// <summary>Whoever came there now would be inside it.</summary>
    public bool IsAround(Vector3 place) => Solids.Exists(box => box.Bounds is var solid && Covers(solid, place) && solid.Min.Y < place.Y + HeroMovement.Width && solid.Max.Y > place.Y + Skin);

    private static bool Covers(Bounds solid, Vector3 place) => MathF.Abs(solid.Center.X - place.X) < solid.Extents.X + HeroMovement.Width / 2;

    public override void Begin() => Go(Phase.Home);

    public override void CallAgain(Transform? cause)
    {
        Go(Phase.Returns);
        _stopsAtHome = true;
    }

    public override void Pass(StateText state)
    {
        Map.Transform.LocalPosition = state.Pass(Map.Transform.LocalPosition);
        (_phase, _speed, _waited, _stopsAtHome) = (state.Pass(_phase), state.Pass(_speed), state.Pass(_waited), state.Pass(_stopsAtHome));
    }

    private void Go(Phase phase, int sound = -1)
    {
        (_phase, _waited, _speed) = (phase, 0, 0);
        if (sound >= 0 && _sounds[sound].Length > 0) Map.SoundSource.PlaySE(_sounds[sound], _sounds[sound + 1]);
    }

    public override void Run()
    {
        _waited += Step;
        switch (_phase)
        {
            case Phase.Home when _waited >= (StageUpdate.bIsHost ? _rest : _rest + Patience): SetOut(); break;
            case Phase.Strikes: Strike(); break;
            case Phase.Waits when _waited >= _wait: Go(Phase.Returns, 0); break;
            case Phase.Returns: Return(); break;
        }
    }

    /// <summary>It strikes now, and so do those of all friends: nobody sees another one run through it.</summary>
    public void SetOut()
    {
        if (_phase != Phase.Home) return;
        Go(Phase.Strikes, 4);
        Map.TellSetOut();
    }

    private void Strike()
    {
        _speed += _gain;
        float length = _speed * GameLogicUpdateManager.m_fFrameLen;
        List<VarnoCharacter> players = Fight.Now.Players;
        _met.Clear();
        if (_way.X == 0) PushMachines(length);
        for (int i = players.Count - 1; i >= 0; i--) Strike(players[i], length);
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0 && !_sparesFoes; i--)
            if (foes[i].mEnemy is { InGame: true, Hp: > 0 } foe && Meets(foe.Controller, length).Found)
            {
                // Whoever is gone is nowhere near.
                Vector3 place = foe.AimPosition;
                Weight.Crush(foe);
                if (_leaves != 0) StageItems.Put(_leaves, place);
            }
        bool isStopped = false;
        foreach (BoxCollider2D box in Solids)
        {
            Bounds inner = Bounds.Between(box.Bounds.Min + new Vector3(Skin, Skin, 0), box.Bounds.Max - new Vector3(Skin, Skin, 0));
            Hit2D wall = StageResManager.ObjMoveCollisionWithBoxCheck(inner, default, _way, length + Skin, Layers.Mask("Block"), Places);
            if (!wall.Found && _way.Y < 0) wall = CartBelow(inner, length + Skin);
            if (!wall.Found) continue;
            (isStopped, length) = (true, MathF.Max(0, wall.Distance - Skin));
        }
        Move(_way * length, carries: _way.X != 0);
        if (!isStopped) return;
        Go(Phase.Waits, 6);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
    }

    /// <summary>It falls past ledges, but no cart drives with a block through its deck.</summary>
    private Hit2D CartBelow(Bounds box, float length) =>
        StageResManager.ObjMoveCollisionWithBoxCheck(box, default, _way, length, Layers.Mask("SemiBlock")) is { Found: true } deck && deck.Collider!.SceneObject.GetAbove<MapObjEvent>()?.Thing is Cart ? deck : default;

    private Hit2D Meets(Controller2D body, float length) => StageResManager.ObjMoveCollisionWithBoxCheck(body, -_way, length, body.collisionMask, _met, Places);

    /// <summary>One without a driver gets out beside the block, too: it would ride up in it.</summary>
    private void PushMachines(float length)
    {
        foreach (StageObjBase other in Fight.Now.Others)
            if (other is RideBaseObj { StandsAlone: true } ride && Meets(ride.Controller, length) is { Found: true } hit) Weight.PushAside(CharacterDirection.RIGHT, ride.Controller, hit.Collider!);
    }

    private void Strike(VarnoCharacter hero, float length)
    {
        (StageObjBase who, Controller2D body) = (hero.Outside, hero.Legs);
        while (Meets(body, length) is { Found: true } hit)
        {
            bool bringsBack = Map.Data.mapEvent == (int)MapCollisionEnum.COLLISION_BUMPOBJ2;
            // Whoever is met from the side goes along with the block, and whoever has no room beside it doesn't stay in it.
            bool isCaught = !bringsBack && _way.X == 0 && !Weight.PushAside(hero, body, hit.Collider!);
            if (isCaught || bringsBack && who == hero) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_REBORNEVENT, hero, hero.Transform.Position);
            Weight.Hit(who, _skill);
            _met.Add(hit.Collider!.Transform);
        }
    }

    private void Return()
    {
        Vector3 left = _home - Map.Transform.LocalPosition;
        float length = _homeSpeed * GameLogicUpdateManager.m_fFrameLen, far = left.Length();
        Vector2 all = far <= length ? new(left.X, left.Y) : -_way * length, way = TakeClimbers(all);
        bool isHome = far <= length && way == all;
        Move(way, carries: true);
        DropWhoIsUnseen();
        if (!isHome) return;
        Go(Phase.Home, 2);
        if (_stopsAtHome) (_stopsAtHome, Map.IsRunning) = (false, false);
    }

    /// <summary>Whoever slides down its side goes along, and holds it back where he gets no farther.</summary>
    /// <returns>How far it gets.</returns>
    private Vector2 TakeClimbers(Vector2 way)
    {
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Controller2D body = hero.Controller;
            if (hero.CurMainStatus != MainStatus.WALLGRAB || hero.Motion.WallSlideGravity == 0 || !Touches(body, Vector2.UnitX) && !Touches(body, -Vector2.UnitX)) continue;
            float length = way.Length();
            if (length == 0) return way;
            if (StageResManager.ObjMoveCollisionWithBoxCheck(body, way / length, length, body.collisionMask, Places) is { Found: true } wall) way *= MathF.Max(0, wall.Distance - Skin) / length;
            Vector3 push = new(way, 0);
            body.AddLogicPosition(new(push));
            body.Transform.LocalPosition += push;
        }
        return way;
    }

    /// <summary>The picture of a fight doesn't go along: whoever has half left it with the block slips off.</summary>
    private void DropWhoIsUnseen()
    {
        if (!Fight.Now.IsHeld || CameraControl.StillPlace is not { } camera) return;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Controller2D body = hero.Legs;
            if (!hero.IsLocalPlayer || body.GetNewNowBounds().Center.Y < camera.Y + StageHelper.Instance.fCameraHHalf) continue;
            if (StageResManager.ObjMoveCollisionWithBoxCheck(body, -Vector2.UnitY, Reach, body.collisionMask, null, Places) is { Found: true } below) Weight.PushAside(hero, body, below.Collider!);
        }
    }

    private bool Touches(Controller2D body, Vector2 side) => StageResManager.ObjMoveCollisionWithBoxCheck(body, side, Reach, body.collisionMask, null, Places).Found;

    private void Move(Vector2 way, bool carries)
    {
        Map.Transform.LocalPosition += new Vector3(way, 0);
        // Whoever stands on it slips off below a ceiling, and nothing happens to him.
        if (carries) _riders.Carry(new(way, 0), _phase == Phase.Returns && way.Y <= 0 ? _skill : null);
    }
}
