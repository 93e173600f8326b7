using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.InteropServices;

namespace Varno.Engine;

/// <summary>Finds classes by the names that text assets use, in all assemblies of the game.</summary>
public static class ComponentTypes
{
    [OutlivesReset("classes stay what they are")]
    private static readonly Dictionary<(string, Type), Type> Known = [];
    [OutlivesReset("classes stay what they are")]
    private static readonly Dictionary<string, List<(Module In, int Token)>> Named = [];
    [OutlivesReset("classes stay what they are")]
    private static readonly HashSet<Assembly> Read = [];
    [OutlivesReset("classes stay what they are")]
    private static readonly Dictionary<Type, (HashSet<Assembly> Read, List<Type> Types)> Marks = [];

    /// <summary>The class of that name which derives from another, or null.</summary>
    public static Type? Find(string name, Type derivedFrom)
    {
        if (Known.TryGetValue((name, derivedFrom), out Type? known)) return known;
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (Read.Add(assembly) && IsOurs(assembly)) ReadNames(assembly);
        foreach ((Module module, int token) in Named.GetValueOrDefault(name) ?? [])
            if (module.ResolveType(token) is var type && derivedFrom.IsAssignableFrom(type)) return Known[(name, derivedFrom)] = type;
        return null;
    }

    /// <summary>Takes the names from the file itself: to load every class of the game would hold up the title.</summary>
    private static unsafe void ReadNames(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out byte* start, out int length)) return;
        var file = new MetadataReader(start, length);
        foreach (TypeDefinitionHandle handle in file.TypeDefinitions)
        {
            TypeDefinition type = file.GetTypeDefinition(handle);
            if ((type.Attributes & TypeAttributes.Abstract) != 0) continue;
            (CollectionsMarshal.GetValueRefOrAddDefault(Named, file.GetString(type.Name), out _) ??= []).Add((assembly.ManifestModule, MetadataTokens.GetToken(handle)));
        }
    }

    private static bool IsOurs(Assembly assembly) => assembly.GetName().Name?.StartsWith("Varno", StringComparison.Ordinal) == true;

    /// <summary>All components that carry an attribute.</summary>
    public static IReadOnlyList<Type> Marked<T>() where T : Attribute
    {
        if (!Marks.TryGetValue(typeof(T), out (HashSet<Assembly> Read, List<Type> Types) known)) Marks[typeof(T)] = known = ([], []);
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (known.Read.Add(assembly) && IsOurs(assembly)) ReadMarks(assembly, typeof(T), known.Types);
        return known.Types;
    }

    private static unsafe void ReadMarks(Assembly assembly, Type mark, List<Type> types)
    {
        if (!assembly.TryGetRawMetadata(out byte* start, out int length)) return;
        var file = new MetadataReader(start, length);
        foreach (CustomAttributeHandle handle in file.CustomAttributes)
        {
            CustomAttribute attribute = file.GetCustomAttribute(handle);
            if (attribute.Parent.Kind != HandleKind.TypeDefinition || !file.StringComparer.Equals(NameOf(attribute.Constructor), mark.Name)) continue;
            Type type = assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(attribute.Parent));
            if (type.IsDefined(mark, false)) types.Add(type);
        }

        StringHandle NameOf(EntityHandle constructor)
        {
            EntityHandle type = constructor.Kind == HandleKind.MemberReference ? file.GetMemberReference((MemberReferenceHandle)constructor).Parent : file.GetMethodDefinition((MethodDefinitionHandle)constructor).GetDeclaringType();
            return type.Kind switch
            {
                HandleKind.TypeReference => file.GetTypeReference((TypeReferenceHandle)type).Name,
                HandleKind.TypeDefinition => file.GetTypeDefinition((TypeDefinitionHandle)type).Name,
                _ => default,
            };
        }
    }
}
