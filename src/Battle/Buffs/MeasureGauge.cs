namespace Varno.Battle;

/// <summary>The gauge that some heroes pay their skills with. It fills by itself.</summary>
internal sealed class MeasureGauge(PerBuffManager buffs)
{
    private float _point, _gathered;

    public int Now { get; set; }
    /// <summary>0 when there is none.</summary>
    public int Max { get; set; }

    public void Begin(RefPassiveskill passives)
    {
        (Max, Now, _point, _gathered) = (passives.nMeasureMaxValue, passives.nMeasureInitValue, passives.nAddMeasureTime * 0.001f, 0);
    }

    public void Tick(float seconds)
    {
        if (Max <= 0) return;
        Fill(seconds);
        if (Now > 0) Drain();
    }

    /// <summary>Gives at once what it would gain in that time.</summary>
    public void Hurry(float seconds)
    {
        if (Max > 0) Fill(seconds);
    }

    private void Fill(float seconds)
    {
        if (Now >= Max)
        {
            if (_gathered != 0) buffs.Changed(sum: false);
            _gathered = 0;
            return;
        }
        if (_point <= 0) return;
        for (_gathered += seconds; _gathered > _point && Now < Max; Now++)
        {
            _gathered -= _point;
            buffs.Changed(sum: false);
        }
        if (Now >= Max) _gathered = 0;
    }

    /// <summary>A curse takes point after point, and ends with the last, together with what it names.</summary>
    private void Drain()
    {
        if (buffs.First(PerBuffManager.BUFF_TYPE.DEBUFF_MEASURE_REDUCE) is not { } curse || curse.fLeftTime < curse.refCTable.f_EFFECT_Z) return;
        curse.fLeftTime = 0;
        Now--;
        buffs.Changed(sum: false);
        if (Now > 0) return;
        buffs.RemoveBuffByCONDITIONID(curse.nBuffID);
        if (curse.X > 0) buffs.RemoveBuffByCONDITIONID(curse.X);
    }

    public void Add(int points, bool tell)
    {
        if (points < 0 || Now < Max)
        {
            Now = Math.Max(0, Math.Min(Max, Now + points));
            buffs.Changed(sum: false);
            buffs.CatchUp();
        }
        if (tell) BuffMessages.TellGauge(buffs, points);
    }
}
