namespace Varno.Battle;

/// <summary>Carries whoever stands on it to one side, and heavy rides much more slowly.</summary>
internal sealed class Belt : TouchThing
{
    private const float Reach = 0.03f, OnRides = 0.1f;

    private readonly VInt3 _push, _pushOnRides;
    private TileRenderer[] _looks = [];
    private int _tick = -1;

    public Belt(MapCollisionEvent map, SettingsText settings) : base(map)
    {
        Vector3 push = new(settings.Number(), 0, 0);
        (_push, _pushOnRides) = (new(push), new(push * OnRides));
    }

    /// <summary>Its picture runs only while it carries somebody.</summary>
    public override void Ready()
    {
        base.Ready();
        _looks = [.. Map.SceneObject.GetAllBelow<TileRenderer>(includeOff: true).Where(look => look.Runs != 0)];
        Show();
    }

    private void Show()
    {
        foreach (TileRenderer look in _looks) look.RunAt(Map.IsRunning ? _push.vec3.X : 0);
    }

    public override void Pass(StateText state) => Show();
    public override void Begin() => Show();

    public override void CallAgain(Transform? cause)
    {
        Map.IsRunning = false;
        Show();
    }

    /// <summary>Once a tick: pushes add up until the next one, and more steps than one may lie between two.</summary>
    public override void Run()
    {
        if (_tick == GameLogicUpdateManager.GameFrame) return;
        _tick = GameLogicUpdateManager.GameFrame;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
            if (players[i] is { UsingVehicle: true, refRideBaseObj: { } ride })
            {
                if (Carries(ride.Controller)) ride.AddForce(_pushOnRides);
            }
            else if (Carries(players[i].Controller)) players[i].AddForce(_push);
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
            if (foes[i].mEnemy is { InGame: true, Motion.IgnoreGravity: false } foe && Carries(foe.Controller)) foe.Motion.Carry(_push);
        Vector3 way = _push.vec3 * GameLogicUpdateManager.m_fFrameLen;
        foreach (StageObjBase other in Fight.Now.Others)
            // At its end they stay, and don't go on into a wall or a pit.
            if (other is PetControllerBase { Feet: { } feet } pet && Carries(feet) && Carries(feet + way)) pet.TakeAlong(way);
    }

    private bool Carries(Vector3 feet) =>
        Physics2D.Ray(new(feet.X, feet.Y + Reach), -Vector2.UnitY, 2 * Reach, Layers.Mask("Block")) is { Collider: { } ground } && Places.Contains(ground.Transform);

    private bool Carries(Controller2D body) => StageResManager.ObjMoveCollisionWithBoxCheck(body, -Vector2.UnitY, Reach, Layers.Mask("Block"), null, Places).Found;
}
