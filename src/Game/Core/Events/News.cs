namespace Varno.Game;

/// <summary>Something that one part of the game tells all who want to hear it. Components hear it with <see cref="Hearing"/>, which ends by itself.</summary>
/// <typeparam name="T">What hears it, such as Action.</typeparam>
public sealed class News<T> where T : Delegate
{
    /// <summary>Calls whoever hears it; null for nobody.</summary>
    public T? Tell { get; private set; }

    public void Add(T told) => Tell = (T)Delegate.Combine(Tell, told);
    public void Remove(T told) => Tell = (T?)Delegate.Remove(Tell, told);
}
