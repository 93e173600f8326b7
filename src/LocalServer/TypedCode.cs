using System.Text;

namespace Varno.LocalServer;

/// <summary>Codes and names as players type them.</summary>
internal static class TypedCode
{
    /// <summary>Case, spaces and the strokes between a code's parts don't count.</summary>
    public static string Read(string typed) => new([.. typed.Normalize(NormalizationForm.FormKC).ToUpperInvariant().Where(c => c != '-' && !char.IsWhiteSpace(c))]);
}
