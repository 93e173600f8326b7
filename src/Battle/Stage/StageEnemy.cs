using System.Globalization;

namespace Varno.Battle;

/// <summary>A foe that waits at a place, and may come again.</summary>
public sealed class StageEnemy : StageSLBase
{
    /// <summary>What the host tells; the numbers travel.</summary>
    private enum News { Spawn, SyncHp, Dead, AskHost }

    private static readonly (StickWall Side, Vector2 Way, float Turn)[] Sides =
        [(StickWall.Below, new(0, -1), 0), (StickWall.Above, new(0, 1), 180), (StickWall.Left, new(-1, 0), 270), (StickWall.Right, new(1, 0), 90)];
    private static readonly int Ground = Layers.Mask("Block", "SemiBlock");

    private readonly Hit2D[] _hits = new Hit2D[8];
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
        var marks = StageUpdate.EnemyCtrlID.Marks.None;
        if (Wall.HasFlag(StickWall.StaysUp)) marks |= StageUpdate.EnemyCtrlID.Marks.StaysUp;
        if (Wall.HasFlag(StickWall.DiesQuietly)) marks |= StageUpdate.EnemyCtrlID.Marks.DiesQuietly;
        return _foe = StageUpdate.StageSpawnEnemy(_data.GroupID, sSyncID, (int)marks, _data.nSCEID, _data.fAiRange, _data.fAiRangeY, _data.fAiOffsetX, _data.fAiOffsetY);
    }

    private void Instruct(EnemyControllerBase foe, Vector3 place)
    {
        Stick(foe, place);
        foe.SetPatrolPath(_data._bIsLoop, _data._nMoveSpeed, [.. _data._lsPatrolPath]);
        foe.SetSummonEventID(_data._nSummonEventId);
        foe.SetStageCustomParams(_data._nStageCustomType, _data._nStageCustomParams);
    }

    /// <summary>Puts it onto the nearest of the surfaces that it may cling to.</summary>
    private void Stick(EnemyControllerBase foe, Vector3 place)
    {
        Vector2 from = new(Transform.Position.X, Transform.Position.Y);
        float distance = float.MaxValue, turn = 0;
        foreach ((StickWall side, Vector2 way, float angle) in Sides)
        {
            if (!Wall.HasFlag(side)) continue;
            int met = Physics2D.RayAll(from, way, float.PositiveInfinity, Ground, _hits);
            for (int i = 0; i < met; i++)
            {
                if (_hits[i].Distance >= distance || _hits[i].Collider!.Transform.IsBelow(foe.Transform)) continue;
                (distance, turn, place) = (_hits[i].Distance, angle, new(_hits[i].Point, 0));
            }
        }
        if ((Wall & (StickWall.Below | StickWall.Above | StickWall.Left | StickWall.Right)) == 0) return;
        foe.SetPositionAndRotation(place, _data.bBack);
        foe.Transform.Turn(new(0, 0, turn));
    }

    private void OnHurt(StageObjBase foe)
    {
        if (foe.Hp > 0) return;
        foe.HurtActions -= OnHurt;
        if (_foe is { } mine) StageUpdate.RemoveEnemy(mine);
        (_foe, _isDue) = (null, _data.bReBorn);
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
        (foe.Hp, foe.HealHp, foe.DmgHp) = ((int)n[2], (int)n[3], (int)n[4]);
        for (int i = 0; i < foe.PartHp?.Length && i + 5 < n.Length; i++) foe.PartHp[i] = (int)n[i + 5];
        foe.UpdateHurtAction();
        if (!isNew)
        {
            Stick(foe, place);
            return;
        }
        foe.HurtActions += OnHurt;
        Instruct(foe, place);
        foe.SetActive(true);
    }
}
