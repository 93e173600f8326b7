namespace Varno.Battle;

/// <summary>What a hero throws at somebody, so that he can be with that one at once.</summary>
internal sealed class Mark(VarnoCharacter hero)
{
    /// <summary>What all players see over whoever bears it, until the hero is there or it is too late.</summary>
    private const int Condition = 35;

    private StageObjBase? _bearer;
    /// <summary>Somebody else may come out of the pool to which the bearer has gone.</summary>
    private string _bearerId = "";
    private int _thrower, _lands = int.MaxValue;

    /// <summary>The next one is thrown: whoever bore the last one doesn't count any more.</summary>
    public void Forget() => _bearer = null;

    public void PutOn(StageObjBase? who, int row)
    {
        (_bearer, _bearerId) = (who, who?.sNetSerialID ?? "");
        if (hero.IsLocalPlayer) who?.selfBuffManager.AddBuff(Condition, 0, 0, row, sAdderID: hero.sNetSerialID);
    }

    /// <summary>Takes it off again, and tells who bore it, if he is still there. Only the hero's own device knows.</summary>
    public StageObjBase? Take()
    {
        if (!hero.IsLocalPlayer || !EngineObject.Exists(_bearer)) return null;
        _bearer.selfBuffManager.RemoveMarkedEffect(Condition, hero.sNetSerialID);
        return _bearer.IsAlive() && _bearer.sNetSerialID == _bearerId ? _bearer : null;
    }

    /// <summary>The skill of a slot has thrown it, and it flies as far as that row says.</summary>
    public void Fly(int slot, SKILL_TABLE row) =>
        (_thrower, _lands) = (slot, GameLogicUpdateManager.GameFrame + (int)(row.f_DISTANCE / row.n_SPEED / GameLogicUpdateManager.m_fFrameLen) + 2);

    /// <summary>Says once that it has come so far, and by which slot.</summary>
    public bool HasLanded(out int slot)
    {
        slot = _thrower;
        if (GameLogicUpdateManager.GameFrame < _lands) return false;
        _lands = int.MaxValue;
        return true;
    }
}
