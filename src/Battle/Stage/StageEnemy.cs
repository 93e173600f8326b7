namespace Varno.Battle;

/// <summary>A foe that waits at a place, and may come again.</summary>
public sealed class StageEnemy : StageSLBase
{
    /// <summary>What travels: the host tells all of it, but whoever else sees it fall says so, and asks how it stands.</summary>
    private enum News { Spawn, Stands, AskHost = 3, Falls }

    private const float BetweenQuestions = 1;

    private StageEnemySL _data = new();
    private EnemyControllerBase? _foe;
    private bool _isDue, _atOnce;
    private float _waited, _asks;

    public override StageObjType Kind => StageObjType.ENEMY_OBJ;

    public override void LoadByString(string sLoad)
    {
        _data = StageEnemySL.Load(sLoad);
        (_isDue, _atOnce) = (Who.nID != 0, _data.bBornAtStart);
        StageResManager.LoadEnemy(Who.nID);
    }

    private EnemySpawnData Who => _data.Who;
    private StickWall Wall => (StickWall)Who.nStickWall;

    protected override void OnLateFrame()
    {
        if (!_isDue || !StageUpdate.gbStageReady || VarnoGameManager.Instance.IsGamePause) return;
        if (!_atOnce && (_waited += GameTime.Delta) < _data.fTimeReBorn) return;
        if (StageUpdate.bIsHost) Spawn();
        else if ((_asks -= GameTime.Delta) <= 0)
        {
            _asks = BetweenQuestions;
            Tell((int)News.AskHost);
        }
    }

    private void Spawn()
    {
        (_isDue, _atOnce, _waited) = (false, false, 0);
        if (Create() is not { } foe) return;
        Enter(foe);
        Tell((int)News.Spawn);
    }

    private void Enter(EnemyControllerBase foe)
    {
        FoePlacing.Place(foe, Transform.Position, Who);
        foe.HurtActions += OnHurt;
        foe.SetActive(true);
        foe.Motion.AvoidsPits = !Wall.HasFlag(StickWall.FallsIn);
    }

    private EnemyControllerBase? Create()
    {
        if (Exists(_foe)) return null;
        return _foe = StageUpdate.StageSpawnEnemy(Who.nID, sSyncID, (int)FoePlacing.MarksOf(Wall), Who.nSCEID);
    }

    private void OnHurt(StageObjBase foe)
    {
        if (foe.Hp > 0) return;
        foe.HurtActions -= OnHurt;
        if (_foe is { } mine) StageUpdate.RemoveEnemy(mine);
        (_foe, _isDue) = (null, _data.bReBorn);
        // Pits take whom others may still see elsewhere.
        Tell((int)News.Falls);
    }

    public override void Pass(StateText state)
    {
        (_isDue, _atOnce, _waited) = (state.Pass(_isDue), state.Pass(_atOnce), state.Pass(_waited));
        bool lives = state.Pass(Exists(_foe) && _foe!.Hp > 0);
        if (!lives)
        {
            if (state.IsTold && Exists(_foe)) Dismiss(_foe!);
            return;
        }
        if (!Exists(_foe) && Create() is { } foe) Enter(foe);
        if (!Exists(_foe)) throw new FormatException("it can't come here");
        _foe!.Pass(state);
    }

    /// <summary>It has fallen elsewhere: nothing follows from that any more.</summary>
    private void Dismiss(EnemyControllerBase foe)
    {
        foe.HurtActions -= OnHurt;
        StageUpdate.RemoveEnemy(foe);
        foe.Kill();
        _foe = null;
    }

    public override bool IsForAll(int news) => (News)news is News.AskHost or News.Falls;

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        switch ((News)nKey1)
        {
            case News.Spawn: Spawn(); break;
            case News.AskHost when StageUpdate.bIsHost:
                var state = new StateText();
                Pass(state);
                Tell((int)News.Stands, state.ToString());
                break;
            case News.Stands: Pass(new StateText(smsg)); break;
            case News.Falls when Exists(_foe) && _foe is { Hp: > 0 } foe: foe.Kill(); break;
        }
    }
}
