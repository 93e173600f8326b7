namespace Varno.Battle;

/// <summary>A boss who commands others.</summary>
public interface IF_Master
{
    void ReportObjects(object[] values);
    object[] GetValues(object[] param);
}

/// <summary>One of them who lets his missions be broken off. Each answers whether he does it.</summary>
public interface IF_ForceExecute
{
    bool SetMission(int mission);
    bool ForceExecuteMission();
    bool SetStopMission();
}

/// <summary>Binds a boss to one of those whom he commands: missions go one way, health and leaving the other.</summary>
public sealed class BossCorpsTool(EnemyControllerBase enemy, int mobhp, bool autoreturn)
{
    public enum FightState { Rest, Fighting, Dead }

    private List<int> _missions = [];
    private IF_ForceExecute? _forced;
    private Action<int, int>? _hurt;
    private Action<int>? _back;

    public EnemyControllerBase Member => enemy;
    public IF_Master? Master;
    public int MobID { get; private set; }
    /// <summary>What he has when he comes again.</summary>
    public int MobHp = mobhp;
    public bool isObedient = true, isBossDead;
    public FightState fightState;
    /// <summary>He has nothing to do.</summary>
    public bool WaitMission { get; private set; } = true;
    public bool hasDebut { get; private set; }

    /// <summary>Tells the boss the member's number and health, and the number of whoever leaves.</summary>
    public void SetIDAndCB(int mobid, Action<int, int>? hurt, Action<int>? back) => (MobID, _hurt, _back) = (mobid, hurt, back);
    public void SetCanForceExecute(IF_ForceExecute member) => _forced = member;
    public void Automatic(bool isauto) => isObedient = !isauto;
    public void SetDebutOver(bool isover) => hasDebut = isover;

    // Missions.

    public bool SendMission(int mission, bool addmission, bool force = false) => SendMission([mission], addmission, force);

    /// <summary>After those that he has, or instead of them: that needs force while he is busy.</summary>
    public bool SendMission(List<int>? list, bool addmission, bool force = false)
    {
        if (list is null)
        {
            Log.Error("MissionList Could not be null.");
            return false;
        }
        if (!addmission && !WaitMission && !force) return false;
        if (addmission) _missions.AddRange(list);
        else _missions = list;
        if (!addmission || _missions.Count > 0) WaitMission = false;
        return true;
    }

    public bool CheckMissionProgress() => WaitMission && _missions.Count == 0;

    public int ReceiveMission()
    {
        if (_missions.Count == 0) return -1;
        int first = _missions[0];
        _missions.RemoveAt(0);
        return first;
    }

    /// <summary>False while there is more to do.</summary>
    public bool MissionComplete()
    {
        if (_missions.Count > 0) return false;
        WaitMission = true;
        if (autoreturn) GoBack();
        return true;
    }

    public bool StopMission() => Forced?.SetStopMission() ?? false;
    public bool ForceExecuteMission(int mission) => Forced is { } member && member.SetMission(mission) && member.ForceExecuteMission();
    public bool ForceStopMission() => ForceExecuteMission(-1);

    private IF_ForceExecute? Forced
    {
        get
        {
            if (_forced is null) Log.Error("指定的對象成員需要有使用 interface : IF_ForceExecute");
            return _forced;
        }
    }

    // The way back.

    public void ReturnHp(int hp)
    {
        if (hp < 1) fightState = FightState.Dead;
        _hurt?.Invoke(MobID, hp);
    }

    public void RemoveFromList(int id) => _back?.Invoke(id);

    /// <summary>He leaves the fight by himself. Who is dead has left already.</summary>
    public void GoBack()
    {
        ReturnHp(enemy.Hp);
        if (enemy.Hp > 0) fightState = FightState.Rest;
        RemoveFromList(MobID);
        if (enemy.Hp > 0) Leave();
    }

    /// <summary>He is called back, and may burst when nothing is left of him.</summary>
    public void ComeBack(bool explosion, bool returnhp)
    {
        if (!EngineObject.Exists(enemy)) return;
        if (returnhp) ReturnHp(enemy.Hp);
        if (enemy.Hp > 0) fightState = FightState.Rest;
        RemoveFromList(MobID);
        if (explosion && enemy.Hp < 1) enemy.Break();
        Leave();
    }

    private void Leave()
    {
        enemy.BackToPool();
        enemy.CallItsEvent();
    }
}
