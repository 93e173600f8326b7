using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>A Warden sees somebody where he was a moment ago. So whoever moves gets away from what is aimed at him.</summary>
internal sealed class SlowGaze
{
    /// <summary>Ticks.</summary>
    private const int Late = 8;

    private readonly Vector3[] _places = new Vector3[Late];
    private VarnoCharacter? _prey;

    public void Forget() => _prey = null;

    /// <summary>In each tick.</summary>
    public void Follow(VarnoCharacter prey)
    {
        if (prey != _prey) Array.Fill(_places, prey.AimPosition);
        _prey = prey;
        _places[GameFrame % Late] = prey.AimPosition;
    }

    /// <summary>Anybody else is seen where he is.</summary>
    public Vector3 PlaceOf(VarnoCharacter prey) => prey == _prey ? _places[(GameFrame + 1) % Late] : prey.AimPosition;
}
