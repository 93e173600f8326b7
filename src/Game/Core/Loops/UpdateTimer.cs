namespace Varno.Game;

/// <summary>Counts logic time in milliseconds. Its owner moves it on, tick by tick, so that it reads the same for every player.</summary>
public sealed class UpdateTimer
{
    private float fNowTime;
    private bool bStarted;

    public void TimerStart() => (fNowTime, bStarted) = (0, true);
    public void TimerStop() => bStarted = false;
    public bool IsStarted() => bStarted;
    public float GetTime() => fNowTime;
    public void SetTime(float milliseconds) => fNowTime = milliseconds;
    public long GetMillisecond() => (long)fNowTime;

    /// <summary>Moves the timer itself.</summary>
    public static UpdateTimer operator +(UpdateTimer timer, float milliseconds)
    {
        timer.fNowTime += milliseconds;
        return timer;
    }

    /// <inheritdoc cref="op_Addition"/>
    public static UpdateTimer operator -(UpdateTimer timer, float milliseconds) => timer + -milliseconds;

    public static bool operator ==(UpdateTimer a, UpdateTimer b) => a.fNowTime == b.fNowTime && a.bStarted == b.bStarted;
    public static bool operator !=(UpdateTimer a, UpdateTimer b) => !(a == b);
    public override bool Equals(object? obj) => obj is UpdateTimer other && this == other;
    public override int GetHashCode() => 0;

    public void Write(BinaryWriter writer)
    {
        writer.WriteExFloat(fNowTime);
        writer.Write(bStarted);
    }

    public void Read(BinaryReader reader) => (fNowTime, bStarted) = (reader.ReadExFloat(), reader.ReadBoolean());
}
