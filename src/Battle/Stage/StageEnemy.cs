using System.Globalization;

namespace Varno.Battle;

/// <summary>A foe that waits at a place, and may come again.</summary>
public sealed class StageEnemy : StageSLBase
{
    /// <summary>What the host tells; the numbers travel.</summary>
    private enum News { Spawn, SyncHp, Dead, AskHost, Falls }

    private StageEnemySL _data = new();
    private EnemyControllerBase? _foe;
    private bool _isDue, _atOnce;
    private float _waited;

    public override StageObjType Kind => StageObjType.ENEMY_OBJ;

    public override void LoadByString(string sLoad)
    {
        _data = StageEnemySL.Load(sLoad);
        (_isDue, _atOnce) = (_data.GroupID != 0, _data.bBornAtStart);
        StageResManager.LoadEnemy(_data.GroupID);
    }

    private StickWall Wall => (StickWall)_data.nStickWall;

    protected override void OnLateFrame()
    {
        if (!_isDue || !StageUpdate.gbStageReady || VarnoGameManager.Instance.IsGamePause) return;
        if (!_atOnce && (_waited += GameTime.Delta) < _data.fTimeReBorn) return;
        if (StageUpdate.bIsHost) Spawn();
        else Tell((int)News.AskHost, evenAsGuest: true);
    }

    private void Spawn()
    {
        (_isDue, _atOnce, _waited) = (false, false, 0);
        if (Create() is not { } foe) return;
        foe.SetPositionAndRotation(Transform.Position, _data.bBack);
        foe.HurtActions += OnHurt;
        foe.SetActive(true);
        Tell((int)News.Spawn);
        Instruct(foe, Transform.Position);
    }

    private EnemyControllerBase? Create()
    {
        if (Exists(_foe)) return null;
        return _foe = StageUpdate.StageSpawnEnemy(_data.GroupID, sSyncID, (int)StickToWall.MarksOf(Wall), _data.nSCEID, _data.fAiRange, _data.fAiRangeY, _data.fAiOffsetX, _data.fAiOffsetY);
    }

    private void Instruct(EnemyControllerBase foe, Vector3 place)
    {
        StickToWall.Place(foe, place, Wall, _data.bBack);
        foe.SetPatrolPath(_data._bIsLoop, _data._nMoveSpeed, [.. _data._lsPatrolPath]);
        foe.SetSummonEventID(_data._nSummonEventId);
        foe.SetStageCustomParams(_data._nStageCustomType, _data._nStageCustomParams);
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

    public override void SyncNowStatus()
    {
        if (_isDue && _data.GroupID != 0 && !Exists(_foe)) return;
        if (_foe is not { } foe || !Exists(foe))
        {
            Tell((int)News.Dead);
            return;
        }
        Vector3 at = foe.Transform.Position;
        string parts = foe.PartHp is { Length: > 0 } hp ? "," + string.Join(',', hp) : "";
        Tell((int)News.SyncHp, string.Create(CultureInfo.InvariantCulture, $"{at.X},{at.Y},{foe.Hp},{foe.HealHp},{foe.DmgHp}{parts}"));
    }

    public override void OnSyncStageObj(string sIDKey, int nKey1, string smsg)
    {
        switch ((News)nKey1)
        {
            case News.Spawn: Spawn(); break;
            case News.AskHost: SyncNowStatus(); break;
            case News.SyncHp: TakeOver(smsg); break;
            case News.Falls when Exists(_foe) && _foe is { Hp: > 0 } foe: foe.Kill(); break;
            case News.Dead:
                _isDue = false;
                if (!Exists(_foe)) break;
                _foe!.Hp = 0;
                _foe.Hurt(new());
                break;
        }
    }

    private void TakeOver(string text)
    {
        float[] n = [.. text.Split(',').Select(s => float.Parse(s, CultureInfo.InvariantCulture))];
        if (n.Length < 5) throw new FormatException(text);
        (_isDue, _atOnce, _waited) = (false, false, 0);
        bool isNew = !Exists(_foe);
        if ((isNew ? Create() : _foe) is not { } foe) return;
        var place = new Vector3(n[0], n[1], 0);
        foe.SetPositionAndRotation(place, _data.bBack);
        foe.TakeHealth((int)n[2], (int)n[3], (int)n[4]);
        for (int i = 0; i < foe.PartHp?.Length && i + 5 < n.Length; i++) foe.PartHp[i] = (int)n[i + 5];
        if (!isNew)
        {
            StickToWall.Place(foe, place, Wall, _data.bBack);
            return;
        }
        foe.HurtActions += OnHurt;
        Instruct(foe, place);
        foe.SetActive(true);
    }
}
